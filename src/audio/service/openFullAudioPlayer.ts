import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { restoreAudioPlaylist } from '../../playlists/service/playingPlaylist'
import { audioStore } from './audioStore'

/** Opens the player of what plays, which plays on without a break, or stays paused. */
export function openFullAudioPlayer(): void {
  const { type, contentState } = audioStore.getState()
  if (type === 'Playlist') {
    // A video playlist may have taken its place there.
    restoreAudioPlaylist(contentState?.queue)
    Navigation.navigate(ScreenNames.Playlist_Audio_Player, { keepsPause: true })
  } else if (type && hasContentAdapter(type)) {
    const adapter = getContentAdapter(type)
    // A press on another tile may have left its own title there meanwhile. The category and the list around it stay: they
    // are those of the page beneath.
    const { item, subItem, subItemIndex, subItems } = contentState ?? {}
    adapter.setNavState({ item, subItem, subItemIndex, subItems })
    Navigation.navigate(adapter.playerRoute, { keepsPause: true })
  }
}
