import { useCallback } from 'react'
import { isPhone, isTablet } from '../../../../base/app/device/platform'
import { memo, useMemo } from '../../../../base/app/layout/layoutMemo'
import { s } from '../../../../base/app/layout/sizes'
import { ScreenNames } from '../../../../base/app/routes/screenNames'
import { getRailSizing } from '../../../../elements/tiles/railSizing'
import { View } from '../../../../kit/focus/primitives'
import type { Episode, Season } from '../../../../services/details/detailsItem'
import type { DetailsStyling } from '../rowProps'
import { ChildRail, tileStyling } from './ChildRail'
import { type EpisodeRef, episodeCode, episodeHeading } from './episodeNames'

export type EpisodeRailsProps = {
  season: Season
  /** Index in the series' `seasons`. */
  seasonIndex: number
  styling: DetailsStyling
  variant: 'miracle' | 'standard'
  initialEpisodeId?: string
  playEpisode: (episode: Episode, seasonIndex: number, episodeIndex: number) => void
  onEpisodeFocus?: (episode: Episode) => void
}

export const showsEpisodeInfoInTiles = () => isTablet() || isPhone()

const TILES = {
  standard: { nameOf: episodeHeading, texts: { placement_text: 'Below', subtext_bold: false } },
  detailed: { nameOf: ({ episode }: EpisodeRef) => episode.name, texts: { placement_text: 'Below' } },
  compact: { nameOf: episodeCode, texts: { placement_text: 'Above' } },
} as const

export const EpisodeRails = memo(function EpisodeRails(props: EpisodeRailsProps) {
  const { season, seasonIndex, variant, initialEpisodeId, playEpisode, onEpisodeFocus } = props
  const { nameOf, texts } = TILES[variant === 'standard' ? variant : showsEpisodeInfoInTiles() ? 'detailed' : 'compact']
  const styling = useMemo(() => tileStyling(props.styling, texts), [props.styling, texts])
  const sizing = useMemo(
    () => getRailSizing({ styling, railsType: 'Widescreen', screenName: ScreenNames.Seasons, buttonKey: 'button_4th' }),
    [styling],
  )
  const tiles = useMemo(
    () =>
      (season.episodes ?? []).map((episode, episodeIndex) => ({
        ...episode,
        name: nameOf({ season, seasonIndex, episode, episodeIndex }),
      })),
    [season, seasonIndex, nameOf],
  )
  const onPress = useCallback(
    (index: number) => playEpisode(season.episodes![index]!, seasonIndex, index),
    [playEpisode, season, seasonIndex],
  )
  const onFocus = useCallback((index: number) => onEpisodeFocus?.(season.episodes![index]!), [onEpisodeFocus, season])
  return (
    <View testID="helpers_landscape_episode_rails_view_container" style={{ marginTop: s(4) }}>
      <ChildRail
        key={seasonIndex}
        tiles={tiles}
        nameKey="episodes"
        screenName={ScreenNames.Seasons}
        styling={styling}
        sizing={sizing}
        gap={12}
        initialId={initialEpisodeId}
        onPress={onPress}
        onFocus={onFocus}
      />
    </View>
  )
})
