import { contentStore } from '../../app/stores/contentStore'

/** Which of the viewer's own playlists show, wherever they do: those with audio or those with videos. */
export const selectPlaylistKind = (selectedKind: 'audio' | 'video'): void =>
  contentStore.getState().setPlaylistNav({ selectedKind })
