// Where the back key leads from a screen of the descriptor.

import { isHandheld } from '../app/device/platform'
import { useFocusEffectBackHandler } from '../app/routes/backHandler'
import { LIST_ROUTES } from '../app/routes/contentRoutes'
import { landingScreen } from '../app/routes/landingScreen'
import { Navigation } from '../app/routes/navigation'
import { ScreenNames } from '../app/routes/screenNames'

/** From these the viewer always gets on: at the latest to Home. */
const WITH_WAY_BACK: readonly string[] = [
  // With nothing beneath them, the pages of playlists leave the key to the shell.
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
/** Their own parts may take the key. */
const WITHOUT_WAY_BACK: (string | undefined)[] = [ScreenNames.Search, ScreenNames.TV_Guide]

type Situation = {
  /** The screen that the route stands for. */
  type: string
  /** The type of the descriptor's screen, if there is one. */
  screenType?: string
  /** Without a connection there are only the downloads. */
  isOffline: boolean
  canGoBack: boolean
}

/** "none": the press is left to others. */
export function resolveBackAction({
  type,
  screenType,
  isOffline,
  canGoBack,
}: Situation): 'back' | 'Home' | 'Downloads' | 'none' {
  if (type === ScreenNames.Home) return 'none'
  if (!screenType || !WITH_WAY_BACK.includes(screenType)) {
    return canGoBack && !WITHOUT_WAY_BACK.includes(screenType) ? 'back' : 'none'
  }
  if (isOffline) return screenType === ScreenNames.Downloads ? 'none' : 'Downloads'
  return canGoBack ? 'back' : 'Home'
}

export function useScreenBack(type: string, screen?: { type?: string }): void {
  const screenType = screen?.type
  useFocusEffectBackHandler(() => {
    const canGoBack = Navigation.canGoBack()
    // A browser has the pages that are still open, too.
    const isOffline = landingScreen() === ScreenNames.Downloads && (isHandheld() || !canGoBack)
    const step = resolveBackAction({ type, screenType, isOffline, canGoBack })
    if (step === 'back') Navigation.goBack()
    else if (step !== 'none') Navigation.reset({ index: 0, routes: [{ name: step }] })
    return step !== 'none'
  }, [type, screenType])
}
