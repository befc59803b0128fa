// The units of the playing collection, below the controls of the portrait player.
import { startTransition, useCallback, useEffect, useState } from 'react'
import { memo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { View } from '../../../kit/focus/primitives'
import { onSelectedItem } from '../../../services/audio/skip'
import { UNITS_LABEL_KEYS } from '../../../services/audio/typeConfig'
import type { AudioContentState, AudioPlayerType, AudioUnit } from '../../../services/audio/types'
import { PlayerText } from '../../player/PlayerText'
import { getDescription } from '../lists/episodeFacts'
import { SongTile } from '../lists/SongTile'
import { playSongRow, type SongRow, songRows } from '../lists/songRows'
import { ChapterTile, PortraitPodcastEpisodeTile } from './spokenWordTiles'

type Props = { type: AudioPlayerType; state: AudioContentState; onChosen: () => void }

export const Heading = (text: { testID: string; children: string | undefined }) => (
  <PlayerText {...text} size="text-2xl" bold style={{ marginBottom: s(20) }} />
)

export const UnitList = memo(function UnitList(props: Props) {
  const { type, state } = props
  const usesNameAsHeading = type === 'Albums' || type === 'Feed'
  return (
    <>
      <View testID="audio_portrait_about_view_container" style={{ marginHorizontal: s(24), marginTop: s(48) }}>
        {type === 'Podcasts' && (
          <>
            <Heading testID="audio_portrait_about_title_text_label">{getTranslation('about_podcast')}</Heading>
            <PlayerText
              testID="audio_portrait_about_description_text_label"
              size="text-lg"
              style={{ marginBottom: s(48), color: 'rgba(227, 226, 230, 1)' }}
            >
              {getDescription(state.item)}
            </PlayerText>
          </>
        )}
        <Heading testID="audio_portrait_about_title_text_label_2">
          {usesNameAsHeading ? state.item?.name : getTranslation(UNITS_LABEL_KEYS[type])}
        </Heading>
      </View>
      <View testID="audio_portrait_list" style={{ gap: s(4) }}>
        {type === 'Podcasts' || type === 'Audiobook' ? (
          <SpokenRows key={state.item?._id} {...props} />
        ) : (
          <SongRows {...props} />
        )}
      </View>
    </>
  )
})

function SongRows({ type, state, onChosen }: Props) {
  const rows = songRows(type, state)
  const choose = useChooseRow(playSongRow, onChosen)
  // Leaves out `meta`, which isn't shown here: its new array would re-render the rows.
  return rows
    .slice(0, useGrowingCount(rows.length))
    .map(({ meta: _, ...row }) => <Song key={row.id} {...row} onPress={choose} />)
}

type SongProps = Omit<SongRow, 'meta'> & { onPress: (id: string) => void }

const Song = memo(function Song({ id, onPress, ...row }: SongProps) {
  return <SongTile {...row} onPress={() => onPress(id)} />
})

function SpokenRows({ type, state: { item }, onChosen }: Props) {
  const units = ((type === 'Podcasts' ? item?.episodes : item?.chapters) ?? []) as AudioUnit[]
  const choose = useChooseRow(onSelectedItem, onChosen)
  const Row = type === 'Podcasts' ? PortraitPodcastEpisodeTile : ChapterTile
  return units
    .slice(0, useGrowingCount(units.length))
    .map((unit, index) => <Row key={unit._id ?? index} item={unit} index={index} onPress={choose} />)
}

/** The callback must be stable, because the rows are memoized. */
const useChooseRow = (play: (id: string) => void, onChosen: () => void) =>
  useCallback(
    (id: string) => {
      play(id)
      onChosen()
    },
    [play, onChosen],
  )

const ROWS_AT_ONCE = 30

/** The number of rows to render. It grows at low priority: a podcast may have thousands of episodes. */
function useGrowingCount(length: number): number {
  const [count, setCount] = useState(ROWS_AT_ONCE)
  useEffect(() => {
    if (count < length) startTransition(() => setCount(count + ROWS_AT_ONCE))
  }, [count, length])
  return count
}
