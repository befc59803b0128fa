// The seasons of a series, the selected season's episodes, and a slot for an episode's details.
import { type ReactNode, useCallback } from 'react'
import { getContentLeftOffset } from '../../../../base/app/layout/contentInsets'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { ScreenNames } from '../../../../base/app/routes/screenNames'
import { getTranslation } from '../../../../base/app/texts/texts'
import { buttonLook } from '../../../../kit/components/buttons/buttonLook'
import { Text } from '../../../../kit/components/texts/Text'
import { View } from '../../../../kit/focus/primitives'
import { useAmbientViewportOffset, ViewportOffsetScope } from '../../../../kit/focus/scrolling/scrollHints'
import type { useDetailsSeasons } from '../../core/useDetailsSeasons'
import { edgeMargin } from '../rowProps'
import { EpisodeRails, type EpisodeRailsProps, showsEpisodeInfoInTiles } from './EpisodeRails'
import { getChipHeight, SeasonPicker } from './SeasonPicker'

type Props = Pick<EpisodeRailsProps, 'styling' | 'variant' | 'initialEpisodeId' | 'playEpisode'> & {
  seasons: ReturnType<typeof useDetailsSeasons>
  seasonPickerFocusKey: string
  episodeInfoSlot?: ReactNode
}

export function SeasonEpisodesSection({ seasons, seasonPickerFocusKey, episodeInfoSlot, ...rail }: Props) {
  const { visibleSeasons, selectedSeason, selectedSeasonIndex, onSelectSeason, originalIndexOf } = seasons
  const { styling } = rail
  const viewportOffset = useAmbientViewportOffset() ?? 0
  const margins = {
    marginLeft: getContentLeftOffset(ScreenNames.Seasons),
    marginRight: edgeMargin('horizontal'),
  }
  const onSelect = useCallback(
    (index: number) => onSelectSeason(originalIndexOf(index)),
    [onSelectSeason, originalIndexOf],
  )
  return (
    <>
      <View style={{ ...margins, marginBottom: s(6), gap: s(10) }}>
        <Text
          testID="miracle_episodes_title"
          style={{ color: buttonLook(styling).color, fontSize: getFontSize('text-base') }}
        >
          {getTranslation('episodes')}
        </Text>
        <SeasonPicker
          seasons={visibleSeasons}
          selectedIndex={seasons.filteredIndexOf(selectedSeasonIndex)}
          onSelect={onSelect}
          styling={styling}
          focusKey={seasonPickerFocusKey}
        />
      </View>
      {selectedSeason && seasons.selectedSeasonHasEpisodes && (
        // Keeps the season chips visible above a focused episode.
        <ViewportOffsetScope viewportOffset={viewportOffset + getChipHeight() + s(16)}>
          <EpisodeRails
            {...rail}
            season={selectedSeason}
            seasonIndex={selectedSeasonIndex}
            onEpisodeFocus={seasons.setFocusedEpisode}
          />
        </ViewportOffsetScope>
      )}
      {!showsEpisodeInfoInTiles() && <View style={margins}>{episodeInfoSlot}</View>}
    </>
  )
}
