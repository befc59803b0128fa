import { ScreenNames as S } from '../../base/app/routes/screenNames'
import { type ScreenComponent, sameScreenFor } from '../../base/app/routes/screenRegistry'
import { CONTENT_SCREENS, ContentScreen } from './routes/ContentScreen'
import { DETAILS_SCREENS, DetailsScreen } from './routes/DetailsScreen'
import { ExtraScreen } from './routes/ExtraScreen'
import { Home } from './routes/Home'
import { PLAYER_SCREENS, PlayerScreen } from './routes/PlayerScreen'
import { Programs } from './routes/Programs'
import { PlaylistAudioPlayerScreen, PlaylistPlayerScreen, PlaylistScreen } from './routes/playlistScreens'

/** The components of pages whose code is loaded together, by route. */
export const ScreensMap: Readonly<Record<string, ScreenComponent>> = {
  ...sameScreenFor(Object.keys(CONTENT_SCREENS), ContentScreen),
  ...sameScreenFor(Object.keys(DETAILS_SCREENS), DetailsScreen),
  ...sameScreenFor(Object.keys(PLAYER_SCREENS), PlayerScreen),
  [S.Home]: Home,
  [S.ExtraScreen]: ExtraScreen,
  [S.Programs]: Programs,
  [S.My_Playlists]: PlaylistScreen,
  [S.Playlist_Details]: PlaylistScreen,
  [S.Playlist_Player]: PlaylistPlayerScreen,
  [S.Playlist_Audio_Player]: PlaylistAudioPlayerScreen,
}
