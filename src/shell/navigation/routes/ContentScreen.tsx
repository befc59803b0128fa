// The pages with lists, such as Home, the items of a content type, the viewer's own lists, and the works of a person.
import { isWebBased } from '../../../base/app/device/platform'
import { LIST_ROUTES } from '../../../base/app/routes/contentRoutes'
import type { Route } from '../../../base/app/routes/routeTree'
import { ScreenNames as S } from '../../../base/app/routes/screenNames'
import { useAudioStore } from '../../../services/audio/audioStore'
import { DescriptorPage, useDescriptorScreen } from './DescriptorPage'

type PageOptions = {
  /** The `type` for `DescriptorPage`, if it differs from the name of the route. */
  type?: string
  /** The type of the descriptor's screen, if it differs from the name of the route. */
  screenType?: string
  /** Whether the page has no background on web-based platforms while an audio player shows a video. */
  showsAudioPlayer?: boolean
}

export const CONTENT_SCREENS: Readonly<Record<string, PageOptions>> = {
  // Reels have a page of their own.
  ...Object.fromEntries(LIST_ROUTES.filter(name => name !== S.Verticals).map(name => [name, {}])),
  [S.Home]: {},
  [S.Categories]: {},
  [S.Podcasts]: { showsAudioPlayer: true },
  [S.Music]: { type: 'Albums' },
  [S.TV_Guide]: {},
  [S.Education]: {},
  [S.Audiobooks]: { showsAudioPlayer: true },

  [S.Favorites]: {},
  [S.Watchlist]: {},
  [S.Downloads]: {},
  [S.Purchases]: {},
  [S.Rentals]: {},
  [S.My_Playlists]: {},
  [S.Playlist_Details]: {},

  [S.Actor]: { screenType: 'Actor Details' },
  [S.Artist]: { screenType: 'Artist Details' },
  [S.Host]: { screenType: 'Host Details' },
  [S.Teacher]: { screenType: 'Teacher Details' },
  [S.Author]: { screenType: 'Author Details' },
}

export function ContentScreen({ route }: { route: Route }) {
  const { type = route.name, screenType = route.name, showsAudioPlayer } = CONTENT_SCREENS[route.name] ?? {}
  const screen = useDescriptorScreen(screenType)
  const playerHost = useAudioStore(state => state.playerHost)
  return (
    <DescriptorPage
      route={route}
      screen={screen}
      screenType={screenType}
      type={type}
      design={screen?.design}
      isTransparent={showsAudioPlayer && isWebBased() && playerHost !== undefined}
    />
  )
}
