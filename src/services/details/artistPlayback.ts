// Plays the albums of an artist as a temporary playlist.
import { getContentAdapter } from '../../base/app/items/contentAdapters'
import { Navigation } from '../../base/app/routes/navigation'
import { ScreenNames } from '../../base/app/routes/screenNames'
import type { PlaylistUnit } from '../playlists/hydration'
import { ARTIST_PLAYLIST_ID, setPlayingPlaylist } from '../playlists/playingPlaylist'
import { playTitles } from '../playlists/playTitles'

type Album = { _id: string }

/** Returns no songs if the album can't be loaded. */
async function songsOf({ _id }: Album): Promise<PlaylistUnit[]> {
  const parent = await getContentAdapter('Albums')
    .fetchDetails(_id)
    .catch(() => undefined)
  const parentRef = { parentId: _id, type: 'Albums', entryKey: _id }
  return parent?.songs?.map(item => ({ ...parentRef, parent, id: item._id, item })) ?? []
}

export const playArtistAlbums = (albums: readonly Album[], isShuffled = false): Promise<void> =>
  playTitles(albums.map(songsOf), { shuffle: isShuffled }, queue => {
    setPlayingPlaylist({ playlistId: ARTIST_PLAYLIST_ID, playlist: null, queue, launchedShuffled: isShuffled })
    Navigation.push(ScreenNames.Playlist_Audio_Player)
  })
