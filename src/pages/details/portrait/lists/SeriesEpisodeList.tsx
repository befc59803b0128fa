import { useCallback } from 'react'
import { displayItemNumber } from '../../../../base/app/items/itemNumbers'
import { getContentAreaWidth } from '../../../../base/app/layout/contentWidth'
import { s } from '../../../../base/app/layout/sizes'
import { getTranslation } from '../../../../base/app/texts/texts'
import { Dropdown } from '../../../../kit/components/dropdown/Dropdown'
import { View } from '../../../../kit/focus/primitives'
import { useGlobalStyles } from '../../../../kit/styles/globalStyles'
import type { DetailsItem, Episode } from '../../../../services/details/detailsItem'
import type { DetailsSeasons } from '../../core/useDetailsSeasons'
import type { DetailsStyling } from '../../rows/rowProps'
import { ChildCards } from './ChildCards'
import { ListHeading } from './ListHeading'

type Props = {
  series: DetailsItem
  seasons: DetailsSeasons
  styling: DetailsStyling
  variant?: 'miracle'
  playEpisode: (episode: Episode, seasonIndex: number, episodeIndex: number) => void
}

const ID = 'helpers_portrait_episode_list'
const MENU_HEIGHT = 200

/** A dropdown of the seasons, and the episodes of the selected season. */
export function SeriesEpisodeList({ series, seasons, styling, variant, playEpisode }: Props) {
  const { visibleSeasons, originalIndexOf, selectedSeason, selectedSeasonIndex, onSelectSeason } = seasons
  const width = getContentAreaWidth()
  const { getDropdown } = useGlobalStyles()
  const episodes = selectedSeason?.episodes
  const onPress = useCallback(
    (index: number) => playEpisode(episodes![index]!, selectedSeasonIndex, index),
    [playEpisode, episodes, selectedSeasonIndex],
  )
  return (
    <View testID={`${ID}_view_container`} style={{ paddingHorizontal: s(10) }}>
      <ListHeading testID={`${ID}_text_label`} textKey="seasons_and_episodes" styling={styling} />
      <View
        testID={`${ID}_view_container_5`}
        style={{ marginTop: s(13), marginBottom: s(10), alignItems: 'flex-start' }}
      >
        <Dropdown
          type="Seasons"
          dataIn={visibleSeasons}
          value={`${getTranslation('season')} ${displayItemNumber(selectedSeason?.number, selectedSeasonIndex)}`}
          setSelection={(index: number) => onSelectSeason(originalIndexOf(index))}
          styling={getDropdown(styling.components?.dropdown?._id)}
          width={variant === 'miracle' ? width * 0.35 : width - s(20)}
          height={MENU_HEIGHT}
        />
      </View>
      <ChildCards
        key={selectedSeasonIndex}
        testID={`${ID}_view_container_6`}
        kind="episode"
        items={episodes ?? []}
        parent={series}
        styling={styling}
        variant={variant}
        onPress={onPress}
      />
    </View>
  )
}
