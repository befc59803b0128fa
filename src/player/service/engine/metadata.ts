// What is known of the title that a stream belongs to: for reports, for the system's display, and what plays with it.
import { getCorrectStoragePrefix } from '../../../app/items/storagePrefix'
import type { ContentNavigation } from '../../../app/stores/contentNavigation'
import { contentStore } from '../../../app/stores/contentStore'
import { ContentType, MainType } from '../../../diagnostics/service/reports/names'
import type { ReportContent } from '../../../diagnostics/service/reports/Reporting'
import type { SideLoadedTrack } from '../media/mediaTypes'
import { buildContentTracks, type StreamTracks } from './sideLoadedTracks'
import type { StreamSource } from './streamSource'

export type PlayerContentInfo = ReportContent

export type PlayerMetadata = {
  content: PlayerContentInfo
  metadata: { title: string; subtitle?: string; artist?: string; displayIconUri: string }
  /** The item's own ad tag. */
  adTag?: string
  sideLoadedTracks?: SideLoadedTrack[]
  /** The item's streams as the catalogue has them. */
  originalStreams?: object
}

/** The fields that are read here; each type of item has some of them. */
type Item = {
  _id?: string
  name?: string
  provider?: string | { name?: string }
  tags?: unknown
  images?: Partial<Record<'square' | 'poster' | 'widescreen', string>>
  ads?: { vast_url?: string }
  streams?: StreamTracks
} & Partial<Record<'released' | 'artist' | 'author' | 'title' | 'thumbnail' | 'image' | 'type', string>>

type Playing = { item: Item; child?: Item; programme?: { n?: string; m?: string }; season?: Item }

/** What differs from the item's own name, picture and tags. */
type Facts = {
  kind: [ContentType, MainType]
  subname?: string
  name?: string
  title?: string
  subtitle?: string
  artist?: string
  image?: string
  imageOptions?: { width: number; format: string }
  tags?: unknown
  hasAds?: boolean
  tracks?: StreamTracks
  streams?: object
}

type Row = { names: string[]; state: keyof ContentNavigation; facts: (playing: Playing) => Facts | undefined }

const { SONG, POD, LESSON } = ContentType

const onAir =
  (kind: Facts['kind'], more?: Partial<Facts>): Row['facts'] =>
  ({ item, programme }) => {
    const name = programme?.n ?? ''
    return { kind, subname: name, subtitle: name, artist: name, streams: item.streams, ...more }
  }

const ROWS: Row[] = [
  {
    names: ['Movies', 'Movie'],
    state: 'movieNav',
    facts: ({ item: { released, images, streams } }) => ({
      kind: [ContentType.MOVIE, MainType.MOVIE],
      subtitle: released,
      image: images?.poster ?? '',
      hasAds: true,
      tracks: streams ?? {},
      streams,
    }),
  },
  {
    names: ['Series', 'Seasons'],
    state: 'seriesNav',
    facts: ({ item, child, season }) =>
      child && {
        kind: [ContentType.EPISODE, MainType.SERIES],
        subname: child.name,
        title: child.name ?? '',
        subtitle: item.name,
        image: child.images?.widescreen ?? '',
        tags: season?.tags,
        hasAds: true,
        tracks: child.streams,
        streams: child.streams,
      },
  },
  {
    names: ['Courses', 'Course'],
    state: 'courseNav',
    facts: ({ item, child }) =>
      child && {
        kind: [LESSON, MainType.COURSE],
        subname: child.name,
        subtitle: child.name,
        image: child.images?.widescreen || item.images?.widescreen || '',
        hasAds: true,
        tracks: child.streams,
        streams: child.streams,
      },
  },
  {
    names: ['Shorts', 'Short'],
    state: 'shortNav',
    facts: ({ item }) => ({
      kind: [LESSON, MainType.COURSE],
      subtitle: '',
      image: item.images?.widescreen ?? '',
      streams: item.streams,
    }),
  },
  {
    names: ['Channels', 'Channel'],
    state: 'channelNav',
    facts: onAir([ContentType.CHANNEL, MainType.CHANNEL], {
      hasAds: true,
      imageOptions: { width: 300, format: 'jpg' },
    }),
  },
  {
    names: ['CatchupTV', 'CatchupTV_Player'],
    state: 'channelNav',
    facts: onAir([ContentType.CATCHUPTV, MainType.CATCHUPTV]),
  },
  { names: ['Cams'], state: 'camNav', facts: onAir([ContentType.CAM, MainType.CAM], { hasAds: true }) },
  { names: ['Radio', 'Radios'], state: 'radioNav', facts: onAir([ContentType.RADIO, MainType.RADIO]) },
  {
    names: ['Recordings', 'Recording'],
    state: 'recordingNav',
    facts: ({ item: { name, streams }, programme }) =>
      programme && {
        kind: [ContentType.RECORDINGS, MainType.RECORDINGS],
        name: programme.n ?? '',
        subname: name,
        subtitle: name,
        artist: name,
        image: programme.m ?? '',
        streams,
      },
  },
  {
    names: ['Albums', 'Music', 'Album'],
    state: 'albumNav',
    facts: ({ item, child }) => ({ kind: [SONG, MainType.MUSIC], subname: child?.name, artist: item.artist }),
  },
  {
    names: ['Playlists'],
    state: 'playlistsNav',
    facts: ({ child }) => ({
      kind: child?.type === 'episode' ? [POD, MainType.PODCAST] : [SONG, MainType.MUSIC],
      subname: child?.name,
      artist: child?.name,
    }),
  },
  {
    names: ['Podcasts', 'Podcast'],
    state: 'podcastNav',
    facts: ({ child }) => ({
      kind: [POD, MainType.PODCAST],
      subname: child?.name,
      artist: child?.name,
      tracks: child?.streams,
    }),
  },
  {
    names: ['Audiobooks', 'Audiobook'],
    state: 'audiobookNav',
    facts: ({ item, child }) => ({
      kind: [POD, MainType.PODCAST],
      subname: child?.name,
      subtitle: child?.name,
      artist: item.author || child?.name,
      image: item.images?.poster ?? '',
    }),
  },
  {
    names: ['Feeds', 'Feed'],
    state: 'feedNav',
    facts: ({ item, child }) => ({
      kind: [POD, MainType.PODCAST],
      subname: child?.title,
      subtitle: child?.title,
      artist: child?.title,
      image: child?.thumbnail || child?.image || item.images?.square,
    }),
  },
]

type State = { item?: Item; channel?: Item; subItem?: Item; season?: Item; program?: Playing['programme'] }

export const providerOf = ({ provider }: Pick<Item, 'provider'>): string =>
  (typeof provider === 'string' ? provider : provider?.name) || 'No Provider'

export function getMetadata(
  stream: Pick<StreamSource, 'contentType' | 'external'> | undefined,
  /** What plays, where that isn't what the type's navigation state names. */
  own?: object,
): PlayerMetadata | undefined {
  const row = stream && ROWS.find(({ names }) => names.includes(stream.contentType))
  if (!row) return undefined
  const state = (own ?? contentStore.getState()[row.state]) as State
  const item = row.state === 'recordingNav' ? state.channel : state.item
  const playing = item && {
    item,
    child: state.subItem ?? undefined,
    season: state.season,
    programme: state.program ?? undefined,
  }
  const facts = playing && row.facts(playing)
  if (!facts) return undefined

  const { kind, name = item.name ?? '', subname = '', title = name, subtitle, artist, tracks } = facts
  const imageUrl = facts.image ?? item.images?.square
  const image = getCorrectStoragePrefix({
    imageUrl,
    contentType: stream.contentType,
    width: 512,
    ...facts.imageOptions,
  })
  const provider = providerOf(item)
  const tags = 'tags' in facts ? facts.tags : item.tags
  return {
    content: { contentType: kind[0], mainType: kind[1], id: item._id ?? '', name, subname, image, provider, tags },
    metadata: { title, subtitle, artist, displayIconUri: imageUrl ? image : '' },
    adTag: facts.hasAds ? item.ads?.vast_url : undefined,
    sideLoadedTracks: tracks && buildContentTracks(tracks, stream.external),
    originalStreams: facts.streams,
  }
}
