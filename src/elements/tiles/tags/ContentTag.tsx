import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { s } from '../../../base/app/layout/sizes'
import { View } from '../../../kit/focus/primitives'
import { BigTag } from './BigTag'
import { programTag, type TaggedChannel, type TaggedProgram, tagLabel } from './programTag'
import { getStatusColor, getTagStyles, getTypeColor, type TagStyling } from './styles'

type Props = {
  /** A content type, or another name, such as "CatchupTV". */
  type: string
  /** Without a programme, a channel's tag shows no status. */
  program?: TaggedProgram
  channel?: TaggedChannel
  /** The time for which the programme's status is shown, in unix seconds. */
  time?: number
  styling?: TagStyling
}

type Tag = { label: string; color: string; textColor?: string; testID: string }

/** Tags with the type of a title and, in some cases, a status such as "live". */
export function ContentTag({ type, program, channel, time = serviceTimeSeconds(), styling }: Props) {
  const renderTag = ({ label, color, textColor, testID }: Tag) => (
    <BigTag
      key={testID}
      label={label}
      formatLabel={String}
      overrides={styling?.override?.tags}
      backgroundColor={color}
      textColor={textColor}
      style={{ borderRadius: getTagStyles().radius / 2, marginRight: s(2) }}
      testID={`content_tag_${testID}`}
    />
  )
  const row = broadcastTags(type, program, channel, time)
  if (!row) return renderTag(typeTag(type))
  if (row.tags.length === 0) return null
  return (
    <View testID={`content_tag_${row.name}_view_container`} style={{ flexDirection: 'row' }}>
      {row.tags.map(renderTag)}
    </View>
  )
}

function broadcastTags(
  type: string,
  program: TaggedProgram | undefined,
  channel: TaggedChannel | undefined,
  time: number,
) {
  const television = { label: 'TV', color: getTypeColor('television') || 'black' }
  const pair = (name: string, left: Omit<Tag, 'testID'>, key: string, color: string) => ({
    name,
    tags: [
      { ...left, testID: `${name}_left` },
      { label: tagLabel(key), color, testID: `${name}_right` },
    ],
  })
  switch (type) {
    case 'Channels': {
      const state = program && programTag(program, channel, time)
      const tags: Tag[] = [{ ...television, testID: 'channels_TV' }]
      if (state) tags.push({ ...state, textColor: '#ffffff', testID: 'channels_status' })
      return { name: 'channels', tags }
    }
    case 'CatchupTV':
      return pair('catchup', television, 'replay', getStatusColor('replay') || 'royalblue')
    case 'Cams': {
      const cam = { label: tagLabel('cam'), color: getTypeColor('cams') || 'black' }
      return pair('cams', cam, 'live', getStatusColor('live') || 'crimson')
    }
    case 'Recordings': {
      const color = getStatusColor('recordings') ?? 'crimson'
      // An empty colour switches these tags off.
      if (color === '' || getTypeColor('television') === '') return { name: 'recordings', tags: [] }
      return pair('recordings', television, 'recording', color)
    }
    default:
      return undefined
  }
}

/** Text keys that don't follow from the type's name. */
const LABEL_KEYS = new Map([
  ['RSSFeeds', 'feed'],
  ['Podcast Episode', 'podcast_episode'],
  ['Series', 'series'],
])

const typeTag = (type: string): Tag => ({
  label: tagLabel(LABEL_KEYS.get(type) ?? type.replace(/s$/, '').toLowerCase()),
  color: getTypeColor(COLOR_KEYS.get(type) ?? type.toLowerCase()) || 'black',
  testID: 'movies',
})

/** Keys of theme colours that aren't the type's name in lower case. */
const COLOR_KEYS = new Map([
  ['RSSFeeds', 'rss_feeds'],
  ['Radios', 'radio'],
])
