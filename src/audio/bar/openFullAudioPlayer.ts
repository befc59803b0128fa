import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { restoreAudioPlaylist } from '../../playlists/service/heldLaunch'
import { audioStore } from '../service/audioStore'

/** Opens the player of what plays, which plays on without a break. */
export function openFullAudioPlayer(): void {
  const { type, contentState } = audioStore.getState()
  if (type === 'Playlist') {
    // A video playlist may have taken its place there.
    restoreAudioPlaylist(contentState?.queue)
    Navigation.navigate(ScreenNames.Playlist_Audio_Player)
  } else if (type && hasContentAdapter(type)) {
    const adapter = getContentAdapter(type)
    // A press on another tile may have left its own title there meanwhile.
    const { queue: _ownedByTheService, ...playing } = contentState ?? {}
    adapter.setNavState(playing)
    Navigation.navigate(adapter.playerRoute)
  }
}
