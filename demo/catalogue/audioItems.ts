// The id of a song, an episode or a chapter consists of its collection's id and its number, such as "al1-2".
import { securityFields, signedStreamAddress } from '../media/signedStreams'
import { imagesOf } from './images'
import { type RequestContext, streamsOf, titleFields, trailerAddress } from './itemFields'
import { audio, type CollectionRecord, type PlaylistRecord } from './records'

/**
 * The tune becomes a folder in the path of a song's file. Only albumItem picks from this list;
 * podcasts and audiobooks always pass 'hush'.
 */
const SONG_TUNES = ['tide', 'breeze', 'lamp', 'pulse']
const WEEK = 7 * 86400
const DOWNLOADS = { allow_downloads: true, expiration_downloads: '0' }

/**
 * Minutes aren't split into hours: 125 seconds give "2:05" and 3725 give "62:05". Expects whole
 * seconds, since a fraction would end up in the text.
 */
const formatDuration = (seconds: number) => `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`

/**
 * Builds the parts that songs, episodes and chapters share. Ids come from the position in `units`,
 * so inserting a unit in the middle renumbers all later ones, and playlists refer to units by
 * these ids.
 */
function unitsOf(record: CollectionRecord, origin: string, tuneOf: (index: number) => string | undefined) {
  return record.units.map(([name, seconds, text], index) => {
    const _id = `${record.id}-${index + 1}`
    // Streamed records alternate between languages: the first unit gets 'en', the second 'de'.
    // `tuneOf` receives the zero-based index and is only called for records that aren't streamed.
    const file = record.streamed
      ? `vod/coast/${seconds}/sound-${index % 2 ? 'de' : 'en'}.m3u8`
      : `sound/${tuneOf(index)}/${seconds}/${_id}.mp3`
    const url = signedStreamAddress(`${origin}/media/${file}`, record.token)
    // The duration is a string of seconds here; podcastItem and audiobookItem replace it where
    // they need "m:ss". A unit with an empty text gets no `translations` key at all.
    return {
      _id,
      name,
      producer: 'Velqora Sound',
      writer: record.by,
      duration: String(seconds),
      ...(text && { translations: [{ l: 'English', t: text }] }),
      streams: { url, ...DOWNLOADS },
    }
  })
}

const collectionFields = (record: CollectionRecord | PlaylistRecord, now: number, variants: string[]) => ({
  ...titleFields(record, now),
  images: imagesOf(record.id, variants),
  ...(record.token && { security: securityFields(record.token) }),
})

export function albumItem(record: CollectionRecord, { origin, now }: RequestContext) {
  const albumIndex = audio.albums.indexOf(record)
  // Shifts the tunes by the album's position, so that neighbouring albums begin differently: the
  // album at index 2 plays lamp, pulse, tide, breeze. indexOf compares by identity, so the record
  // must be the object from `audio.albums`, not a copy.
  const songs = unitsOf(record, origin, index => SONG_TUNES[(albumIndex + index) % SONG_TUNES.length])
  return {
    ...collectionFields(record, now, ['square', 'background']),
    artist: record.by,
    songs: songs.map((song, index) => ({ ...song, number: index + 1 })),
  }
}

export function podcastItem(record: CollectionRecord, { origin, now }: RequestContext) {
  const episodes = unitsOf(record, origin, () => 'hush').map((episode, index, all) => {
    const [, seconds, , clip] = record.units[index]!
    const { url, external_subtitles } = streamsOf(record, seconds, origin, clip)
    // Without a clip this is falsy, and spreading it below adds nothing. With one, the episode
    // keeps its sound under `url` and gets the video as separate fields.
    const video = clip && {
      video_url: signedStreamAddress(url, record.token),
      trailer: trailerAddress(record, origin, clip),
      external_subtitles,
      hasVideo: true,
    }
    // `now` is rounded down to a whole week since the epoch, which is a Thursday at 00:00 UTC. The
    // last episode gets that moment and each earlier one a week less, so of three episodes the
    // first is two weeks older than the last.
    return {
      ...episode,
      number: index + 1,
      // Editors write durations in seconds or as "12:30".
      duration: index % 2 ? formatDuration(seconds) : episode.duration,
      release_date: now - (now % WEEK) - (all.length - 1 - index) * WEEK,
      images: imagesOf(episode._id, ['poster', 'widescreen', 'square', 'background']),
      streams: { ...episode.streams, deeplink: '', ...video },
    }
  })
  return {
    ...collectionFields(record, now, ['square', 'widescreen', 'background']),
    creator: record.by,
    release_period: 'Weekly',
    language: 'English',
    episodes,
  }
}

/**
 * Chapters arrive with their seconds as text, so they are turned back into a number before
 * formatting: "754" becomes "12:34".
 */
export const audiobookItem = (record: CollectionRecord, { origin, now }: RequestContext) => ({
  ...collectionFields(record, now, ['poster', 'square', 'background']),
  author: record.by,
  language: 'English',
  chapters: unitsOf(record, origin, () => 'hush').map(one => ({
    ...one,
    duration: formatDuration(Number(one.duration)),
  })),
})

/** A song or an episode for lists outside its collection. It refers to the collection by `parent_id`. */
export function unitEntry(id: string, context: RequestContext) {
  // The hyphen matters: without it, "al1" would also claim "al12-3".
  const isParent = (record: CollectionRecord) => id.startsWith(`${record.id}-`)
  const [album, podcast] = [audio.albums.find(isParent), audio.podcasts.find(isParent)]
  const parent = album ?? podcast
  if (!parent) return undefined
  // Builds the whole parent, so that number, duration and address are the same as in the
  // collection itself.
  const units = album ? albumItem(album, context).songs : podcastItem(parent, context).episodes
  const unit = units.find(({ _id }) => _id === id)
  if (!unit) return undefined
  const { name, duration, number, streams } = unit
  // Songs have no images of their own and show the square one of their album.
  const images = 'images' in unit ? unit.images : imagesOf(parent.id, ['square'])
  const type = album ? 'song' : 'episode'
  const entry = { _id: id, name, duration, number, images, parent_id: parent.id, parent_name: parent.name }
  return { entry, type, url: streams.url, artist: album?.by, people: [parent.by] }
}

export function playlistItem(record: PlaylistRecord, context: RequestContext) {
  // Ids that lead to no song or episode are dropped here, so the numbering of the items below has
  // no holes. Each item gets an id of its own from the playlist and keeps the original one in
  // `item_id`. The first item decides the kind; an empty playlist counts as 'episodes'.
  const units = record.entries.flatMap(id => unitEntry(id, context) ?? [])
  return {
    ...collectionFields(record, context.now, ['square', 'background']),
    kind: units[0]?.type === 'song' ? 'songs' : 'episodes',
    items: units.map(({ entry, type, url, people }, index) => ({
      ...entry,
      people,
      _id: `${record.id}-${index + 1}`,
      item_id: entry._id,
      type,
      streams: { url, ...DOWNLOADS },
    })),
  }
}

export const latestPodcastEpisodes = (context: RequestContext) =>
  audio.podcasts.map(record => {
    // podcastItem dates the last episode newest, so the last one is the latest. The assertion
    // requires each podcast to have at least one episode.
    const { _id, name, number, duration, release_date, images, translations, streams } = podcastItem(
      record,
      context,
    ).episodes.at(-1)!
    const texts = translations?.map(({ l, t }) => ({ name: l, description: t }))
    const latest = { _id, name, number, duration, releaseDate: release_date, images, translations: texts }
    return { id: record.id, latest: { ...latest, trailer: streams.trailer } }
  })
