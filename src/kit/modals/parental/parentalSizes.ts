/*
 * Chooses the measurements of the code dialog from the kind of device, the route and the page's
 * orientation.
 */
import { isPhone, isTablet, isTV, isWebTV } from '../../../base/app/device/platform'
import { isAudioPlayerRoute } from '../../../base/app/routes/audioPlayerRoutes'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { isPagePortrait } from '../../../base/host/window/pageRotation'

const isPortraitPlayer = (route: string) => isAudioPlayerRoute(route) || route === ScreenNames.Vertical_Player

/** Sizes of the code dialog on a route. The numbers are in design units. */
export function parentalSizes(route: string) {
  const isOverVideo = route.toLowerCase().includes('player') && !isPortraitPlayer(route)
  const isSideways = isPhone() && isOverVideo && !isPagePortrait()
  const width = isTablet() || (isPhone() && !isSideways) ? 280 : 500
  // On a TV, the larger deduction leaves room for the keypad beside the controls: 500 - 275 = 225.
  // An upright phone arrives at the same width with 280 - 55, and a sideways one gets 500 - 55 =
  // 445.
  return {
    isSideways,
    width,
    controlWidth: width - (isTV() ? 275 : 55),
    controlHeight: isWebTV() ? 33 : isPhone() ? 45 : 35,
    titleSize: isSideways ? 'text-3xl' : 'text-2xl',
    textSize: isSideways ? 'text-lg' : 'text-base',
  } as const
}
