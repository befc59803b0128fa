// Collects the metadata of the item that a stream belongs to.
import { CONTENT_TYPE_CONFIG } from '../../../base/app/items/contentTypes'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { contentStore } from '../../../base/app/stores/contentStore'
import type { ContentTypeName } from '../../../base/schemas/contentItem'
import type { ReportContent } from '../../diagnostics/reports/Reporting'
import { ContentType, MainType } from '../../diagnostics/reports/reportTypes'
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
  /** The `streams` field of the item or its unit, for bug reports. */
  originalStreams?: object
}

/** The fields that are read here. */
type Item = {
  _id?: string
  name?: string
  provider?: string | { name?: string }
  tags?: unknown
  images?: Partial<Record<'square' | 'poster' | 'widescreen', string>>
  ads?: { vast_url?: string }
  streams?: StreamTracks
} & Partial<Record<'released' | 'artist' | 'author' | 'title' | 'thumbnail' | 'image' | 'type', string>>

type Playing = { item: Item; child?: Item; program?: { n?: string; m?: string }; season?: Item }

/** The metadata that depends on the content type. */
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

/** `names`: the values of a stream's `contentType` that this row is for. */
type Row = { names: string[]; facts: (playing: Playing) => Facts | undefined }

const { SONG, POD, LESSON } = ContentType

const onAir =
  (kind: Facts['kind'], more?: Partial<Facts>): Row['facts'] =>
  ({ item, program }) => {
    const name = program?.n ?? ''
    return { kind, subname: name, subtitle: name, artist: name, streams: item.streams, ...more }
  }

/** Catch-up isn't a content type, but is reported as one. */
const ROWS: Record<ContentTypeName | 'CatchupTV', Row | undefined> = {
  Movies: {
    names: ['Movies', 'Movie'],
    facts: ({ item: { released, images, streams } }) => ({
      kind: [ContentType.MOVIE, MainType.MOVIE],
      subtitle: released,
      image: images?.poster ?? '',
      hasAds: true,
      tracks: streams ?? {},
      streams,
    }),
  },
  Series: {
    names: ['Series', 'Seasons'],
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
  Courses: {
    names: ['Courses', 'Course'],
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
  Shorts: {
    names: ['Shorts', 'Short'],
    facts: ({ item }) => ({
      kind: [LESSON, MainType.COURSE],
      subtitle: '',
      image: item.images?.widescreen ?? '',
      streams: item.streams,
    }),
  },
  Channels: {
    names: ['Channels', 'Channel'],
    facts: onAir([ContentType.CHANNEL, MainType.CHANNEL], {
      hasAds: true,
      imageOptions: { width: 300, format: 'jpg' },
    }),
  },
  CatchupTV: {
    names: ['CatchupTV', 'CatchupTV_Player'],
    facts: onAir([ContentType.CATCHUPTV, MainType.CATCHUPTV]),
  },
  Cams: { names: ['Cams'], facts: onAir([ContentType.CAM, MainType.CAM], { hasAds: true }) },
  Radios: { names: ['Radio', 'Radios'], facts: onAir([ContentType.RADIO, MainType.RADIO]) },
  Recordings: {
    names: ['Recordings', 'Recording'],
    facts: ({ item: { name, streams }, program }) =>
      program && {
        kind: [ContentType.RECORDINGS, MainType.RECORDINGS],
        name: program.n ?? '',
        subname: name,
        subtitle: name,
        artist: name,
        image: program.m ?? '',
        streams,
      },
  },
  Albums: {
    names: ['Albums', 'Music', 'Album'],
    facts: ({ item, child }) => ({ kind: [SONG, MainType.MUSIC], subname: child?.name, artist: item.artist }),
  },
  Playlists: {
    names: ['Playlists'],
    facts: ({ child }) => ({
      kind: child?.type === 'episode' ? [POD, MainType.PODCAST] : [SONG, MainType.MUSIC],
      subname: child?.name,
      artist: child?.name,
    }),
  },
  Podcasts: {
    names: ['Podcasts', 'Podcast'],
    facts: ({ child }) => ({
      kind: [POD, MainType.PODCAST],
      subname: child?.name,
      artist: child?.name,
      tracks: child?.streams,
    }),
  },
  Audiobooks: {
    names: ['Audiobooks', 'Audiobook'],
    facts: ({ item, child }) => ({
      kind: [POD, MainType.PODCAST],
      subname: child?.name,
      subtitle: child?.name,
      artist: item.author || child?.name,
      image: item.images?.poster ?? '',
    }),
  },
  RSSFeeds: {
    names: ['Feeds', 'Feed'],
    facts: ({ item, child }) => ({
      kind: [POD, MainType.PODCAST],
      subname: child?.title,
      subtitle: child?.title,
      artist: child?.title,
      image: child?.thumbnail || child?.image || item.images?.square,
    }),
  },
  Verticals: undefined,
  Games: undefined,
}

const TYPES = Object.keys(ROWS) as (keyof typeof ROWS)[]

type State = { item?: Item; channel?: Item; subItem?: Item; season?: Item; program?: Playing['program'] }

export const providerOf = ({ provider }: Pick<Item, 'provider'>): string =>
  (typeof provider === 'string' ? provider : provider?.name) || 'No Provider'

export function getMetadata(
  stream: Pick<StreamSource, 'contentType' | 'external'> | undefined,
  /** Used instead of the type's navigation state. */
  stateOverride?: object,
): PlayerMetadata | undefined {
  const type = stream && TYPES.find(one => ROWS[one]?.names.includes(stream.contentType))
  const row = type && ROWS[type]
  if (!row) return undefined
  const { navKey } = CONTENT_TYPE_CONFIG[type === 'CatchupTV' ? 'Channels' : type]
  const state = (stateOverride ?? contentStore.getState()[navKey]) as State
  const item = type === 'Recordings' ? state.channel : state.item
  const playing = item && {
    item,
    child: state.subItem ?? undefined,
    season: state.season,
    program: state.program ?? undefined,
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
