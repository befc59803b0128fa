// The players, each over the whole window. What they play stands in the content store.
import type { ComponentType } from 'react'
import type { Route } from '../app/routes/routeTree'
import { ScreenNames as S } from '../app/routes/screenNames'
import { ScreenWrapper } from '../components/ScreenWrapper'
import { AudioPlayerScreen, FeedStandard } from './laterPlayers'
import { VideoPlayer } from './VideoPlayer'

type Player = [player: ComponentType<{ route: Route; type: string }>, type: string]

export const PLAYER_SCREENS: Readonly<Record<string, Player>> = {
  [S.Cam_Player]: [VideoPlayer, 'Cams'],
  [S.Channel_Player]: [VideoPlayer, 'Channels'],
  [S.CatchupTV_Player]: [VideoPlayer, 'CatchupTV'],
  [S.Movie_Player]: [VideoPlayer, 'Movies'],
  [S.Short_Player]: [VideoPlayer, 'Shorts'],
  [S.Series_Player]: [VideoPlayer, 'Series'],
  [S.Course_Player]: [VideoPlayer, 'Courses'],
  [S.Recording_Player]: [VideoPlayer, 'Recordings'],

  [S.Radio_Player]: [AudioPlayerScreen, 'Radio'],
  [S.Podcast_Player]: [AudioPlayerScreen, 'Podcasts'],
  [S.Album_Player]: [AudioPlayerScreen, 'Albums'],
  [S.Playlists_Player]: [AudioPlayerScreen, 'Playlists'],
  [S.Audiobook_Player]: [AudioPlayerScreen, 'Audiobook'],
  [S.Playlist_Audio_Player]: [AudioPlayerScreen, 'Playlist'],

  [S.Feed_Player]: [FeedStandard, 'Feeds'],
}

export function PlayerScreen({ route }: { route: Route }) {
  const [Player, type] = PLAYER_SCREENS[route.name]!
  return (
    <ScreenWrapper style={{ flex: 1 }}>
      <Player route={route} type={type} />
    </ScreenWrapper>
  )
}
