// The players, each over the whole window. What they play stands in the content store.
import type { ComponentType } from 'react'
import type { Route } from '../../app/routes/routeTree'
import { ScreenNames as S } from '../../app/routes/screenNames'
import { ScreenWrapper } from '../../components/ScreenWrapper'
import { OVER_PICTURES } from '../../styles/pageColors'
import { AudioPlayer, FeedPlayer } from './AudioPlayer'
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

  [S.Radio_Player]: [AudioPlayer, 'Radio'],
  [S.Podcast_Player]: [AudioPlayer, 'Podcasts'],
  [S.Album_Player]: [AudioPlayer, 'Albums'],
  [S.Playlists_Player]: [AudioPlayer, 'Playlists'],
  [S.Audiobook_Player]: [AudioPlayer, 'Audiobook'],
  [S.Playlist_Audio_Player]: [AudioPlayer, 'Playlist'],

  [S.Feed_Player]: [FeedPlayer, 'Feeds'],
}

export function PlayerScreen({ route }: { route: Route }) {
  const [Player, type] = PLAYER_SCREENS[route.name]!
  return (
    <ScreenWrapper style={{ flex: 1, ...OVER_PICTURES }}>
      <Player route={route} type={type} />
    </ScreenWrapper>
  )
}
