// Plays all albums of an artist, one after another, as a playlist that nobody keeps.
import { getContentAdapter } from '../../app/items/contentAdapters'
import { profileStore } from '../../app/stores/profileStore'
import { shuffleArray } from '../../content/adapters/audio/subItems'
import { buildPlaylistQueue } from '../../content/playback/queueBuilders'
import { dedupeFlatById, type HydratedPlaylistEntry } from '../../playlists/service/hydration'
import { ARTIST_PLAYLIST_ID } from '../../playlists/service/playingPlaylist'
import { installAudioPlaylistQueue } from '../../playlists/service/startPlaylist'
import type { ContentItem } from '../../schemas/contentItem'

type Album = { _id: string }

/** Those that can be loaded and have songs, in the order given. */
async function fetchAlbumDetails(albums: readonly Album[]): Promise<ContentItem[]> {
  const loading = albums.map(({ _id }) => getContentAdapter('Albums').fetchDetails(_id))
  const loaded = await Promise.all(loading.map(one => one.catch(() => undefined)))
  return loaded.filter((album): album is ContentItem => Boolean(album?.songs?.length))
}

function albumToEntry(album: ContentItem): HydratedPlaylistEntry {
  const { _id: id, name: title = '', songs = [] } = album
  const of = { parentId: id, type: 'Albums', parent: album, entryKey: id }
  return {
    key: id,
    stored: { type: 'Albums', id, all: true, addedAt: 0 },
    parent: album,
    title,
    metaType: 'Albums',
    durationSec: 0,
    flat: songs.map(song => ({ ...of, id: song._id, item: song })),
  }
}

const currentProfileId = () => profileStore.getState().profileStripped?.id

/**
 * Begins with the first song of its order that can play. Without any, or for another profile than has asked, nothing
 * opens.
 */
export async function playArtistAlbums(albums: readonly Album[], isShuffled = false): Promise<void> {
  const profileId = currentProfileId()
  const entries = (await fetchAlbumDetails(albums)).map(albumToEntry)
  if (currentProfileId() !== profileId) return
  const units = dedupeFlatById(entries.flatMap(({ flat }) => flat))
  const queue = buildPlaylistQueue(units)
  if (isShuffled) queue.setOrder(shuffleArray(units.map(({ id }) => id)))
  const first = queue.firstPlayable() ?? queue.current()
  if (!first) return
  queue.jumpTo(first.id)
  installAudioPlaylistQueue(ARTIST_PLAYLIST_ID, null, entries, queue, isShuffled)
}
