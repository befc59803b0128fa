// The pages of the players.
import type { ComponentType } from 'react'
import { CONTENT_TYPE_CONFIG, CONTENT_TYPES } from '../../../base/app/items/contentTypes'
import type { Route } from '../../../base/app/routes/routeTree'
import { ScreenNames as S } from '../../../base/app/routes/screenNames'
import type { ContentTypeName } from '../../../base/schemas/contentItem'
import { ScreenWrapper } from '../../../kit/components/ScreenWrapper'
import { OVER_IMAGE_COLORS } from '../../../kit/styles/pageColors'
import { AudioPlayer, FeedPlayer } from './AudioPlayer'
import { VideoPlayer } from './VideoPlayer'

type Player = [player: ComponentType<{ route: Route; type: string }>, type: string]

/** Undefined for reels and games, which have pages of their own. */
const playerOf = (type: ContentTypeName): Player | undefined => {
  if (type === 'Verticals' || type === 'Games') return undefined
  if (type === 'RSSFeeds') return [FeedPlayer, 'Feeds']
  const { audioType } = CONTENT_TYPE_CONFIG[type]
  return audioType ? [AudioPlayer, audioType] : [VideoPlayer, type]
}

export const PLAYER_SCREENS: Readonly<Record<string, Player>> = {
  ...Object.fromEntries(
    CONTENT_TYPES.flatMap(type => {
      const player = playerOf(type)
      return player ? [[CONTENT_TYPE_CONFIG[type].playerRoute, player]] : []
    }),
  ),
  [S.CatchupTV_Player]: [VideoPlayer, 'CatchupTV'],
  [S.Playlist_Audio_Player]: [AudioPlayer, 'Playlist'],
}

export function PlayerScreen({ route }: { route: Route }) {
  const [Player, type] = PLAYER_SCREENS[route.name]!
  return (
    <ScreenWrapper style={{ flex: 1, ...OVER_IMAGE_COLORS }}>
      <Player route={route} type={type} />
    </ScreenWrapper>
  )
}
