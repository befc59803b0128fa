// Decides where the back key leads from the caller's page.

import { isHandheld } from '../../base/app/device/platform'
import { useFocusEffectBackHandler } from '../../base/app/routes/backHandler'
import { LIST_ROUTES } from '../../base/app/routes/contentRoutes'
import { landingScreen } from '../../base/app/routes/landingScreen'
import { Navigation } from '../../base/app/routes/navigation'
import { ScreenNames } from '../../base/app/routes/screenNames'

/** From these screens, back can lead to Home even if there is no page below. */
const SCREENS_WITH_BACK: readonly string[] = [
  // Without a page below, the page of playlists leaves the key to the shell.
  ...LIST_ROUTES.filter(name => name !== ScreenNames.Playlists),
  'Education',
  'Favorites',
  'Rentals',
  'Purchases',
  'Downloads',
  'Watchlist',
  'Overview',
  'Actors',
  'My Library',
]
/** On these screens, the back key is left to other handlers. */
const SCREENS_WITHOUT_BACK: (string | undefined)[] = [ScreenNames.Search, ScreenNames.TV_Guide]

type Situation = {
  /** Usually the name of the route. The type of the screen may differ. */
  type: string
  /** The type of the page's screen, if it has one. */
  screenType?: string
  /** Whether back can lead to the downloads. */
  isOffline: boolean
  canGoBack: boolean
}

/** "none": the press is left to other handlers. */
export function resolveBackAction({
  type,
  screenType,
  isOffline,
  canGoBack,
}: Situation): 'back' | 'Home' | 'Downloads' | 'none' {
  if (type === ScreenNames.Home) return 'none'
  if (!screenType || !SCREENS_WITH_BACK.includes(screenType)) {
    return canGoBack && !SCREENS_WITHOUT_BACK.includes(screenType) ? 'back' : 'none'
  }
  if (isOffline) return screenType === ScreenNames.Downloads ? 'none' : 'Downloads'
  return canGoBack ? 'back' : 'Home'
}

export function useScreenBack(type: string, screen?: { type?: string }): void {
  const screenType = screen?.type
  useFocusEffectBackHandler(() => {
    const canGoBack = Navigation.canGoBack()
    // In a desktop browser, back leads through the pages below before it leads to the downloads.
    const isOffline = landingScreen() === ScreenNames.Downloads && (isHandheld() || !canGoBack)
    const action = resolveBackAction({ type, screenType, isOffline, canGoBack })
    if (action === 'back') Navigation.goBack()
    else if (action !== 'none') Navigation.reset({ index: 0, routes: [{ name: action }] })
    return action !== 'none'
  }, [type, screenType])
}
