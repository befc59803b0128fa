import { getContentAdapter, hasContentAdapter } from '../../base/app/items/contentAdapters'
import { Navigation } from '../../base/app/routes/navigation'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { restoreAudioPlaylist } from '../playlists/playingPlaylist'
import { audioStore } from './audioStore'

/** Opens the player's page without interrupting the playing unit. */
export function openFullAudioPlayer(): void {
  const { type, contentState } = audioStore.getState()
  if (type === 'Playlist') {
    // A video playlist may have replaced the audio playlist meanwhile.
    restoreAudioPlaylist(contentState?.queue)
    Navigation.navigate(ScreenNames.Playlist_Audio_Player, { keepsPause: true })
  } else if (type && hasContentAdapter(type)) {
    const adapter = getContentAdapter(type)
    // Sets the playing title again, as a press on another tile may have replaced it in the adapter meanwhile.
    const { item, subItem, subItemIndex, subItems } = contentState ?? {}
    adapter.setNavState({ item, subItem, subItemIndex, subItems })
    Navigation.navigate(adapter.playerRoute, { keepsPause: true })
  }
}
