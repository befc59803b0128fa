// Below the controls of the upright player: what the collection is about, and all that it holds.
import { memo } from 'react'
import { s } from '../../app/layout/sizes'
import { getTranslation } from '../../app/texts/texts'
import { View } from '../../focus/primitives'
import { PlayerText } from '../../player/PlayerText'
import { getDescription } from '../lists/episodeFacts'
import { SongTile } from '../lists/SongTile'
import { playSongRow, songRows } from '../lists/songRows'
import type { AudioContentState, AudioPlayerType, AudioUnit } from '../service/audioTypes'
import { onSelectedItem } from '../service/steps'
import { ChapterTile, PortraitPodcastEpisodeTile } from './spokenRows'

type Props = { type: AudioPlayerType; state: AudioContentState; onChosen: () => void }

/**
 * A type left out here, such as Albums, gets the collection's own name as its heading.
 */
const HEADINGS: Partial<Record<AudioPlayerType, string>> = {
  Podcasts: 'episodes',
  Audiobook: 'chapters',
  Playlist: 'items',
  Playlists: 'items',
}

export const Heading = (text: { testID: string; children: string | undefined }) => (
  <PlayerText {...text} size="text-2xl" bold style={{ marginBottom: s(20) }} />
)

/**
 * Skips drawing as long as type, state and onChosen are the same references. The player above also
 * redraws for other reasons, such as its sticky bar, so the caller has to keep onChosen stable.
 */
export const CollectionList = memo(function CollectionList(props: Props) {
  const { type, state } = props
  const heading = HEADINGS[type]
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
          {heading ? getTranslation(heading) : state.item?.name}
        </Heading>
      </View>
      <View testID="audio_portrait_list" style={{ gap: s(4) }}>
        <Rows {...props} />
      </View>
    </>
  )
})

function Rows({ type, state, onChosen }: Props) {
  // Starts the unit first and then tells the page, which scrolls up. Song rows pass playSongRow as
  // the second argument. The spoken tiles get this function itself as onPress, so they must call
  // it with the id alone: a second argument would replace onSelectedItem.
  function choose(id: string, play = onSelectedItem): void {
    play(id)
    onChosen()
  }
  // Podcasts and audiobooks bring their units in the collection's record; the other types get rows
  // from songRows. The id is split off to serve as key and as the argument of choose.
  if (type !== 'Podcasts' && type !== 'Audiobook')
    return songRows(type, state).map(({ id, ...row }) => (
      <SongTile key={id} {...row} onPress={() => choose(id, playSongRow)} />
    ))
  const Row = type === 'Podcasts' ? PortraitPodcastEpisodeTile : ChapterTile
  const units = (type === 'Podcasts' ? state.item?.episodes : state.item?.chapters) as AudioUnit[] | undefined
  // A unit without _id is keyed by its place. Without a list of units the result is undefined, and
  // nothing is drawn under the heading.
  return units?.map((unit, index) => <Row key={unit._id ?? index} item={unit} index={index} onPress={choose} />)
}
