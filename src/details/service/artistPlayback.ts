// Plays all albums of an artist, one after another, as a playlist that nobody keeps.
import { getContentAdapter } from '../../app/items/contentAdapters'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import type { PlaylistUnit } from '../../playlists/service/hydration'
import { ARTIST_PLAYLIST_ID, setPlayingPlaylist } from '../../playlists/service/playingPlaylist'
import { playTitles } from '../../playlists/service/playTitles'

type Album = { _id: string }

/** None of an album that can't be loaded. */
async function songsOf({ _id }: Album): Promise<PlaylistUnit[]> {
  const parent = await getContentAdapter('Albums')
    .fetchDetails(_id)
    .catch(() => undefined)
  const of = { parentId: _id, type: 'Albums', entryKey: _id }
  return parent?.songs?.map(item => ({ ...of, parent, id: item._id, item })) ?? []
}

export const playArtistAlbums = (albums: readonly Album[], isShuffled = false): Promise<void> =>
  playTitles(albums.map(songsOf), { shuffle: isShuffled }, queue => {
    setPlayingPlaylist({ playlistId: ARTIST_PLAYLIST_ID, playlist: null, queue, launchedShuffled: isShuffled })
    Navigation.push(ScreenNames.Playlist_Audio_Player)
  })
