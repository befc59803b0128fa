import { contentStore } from '../../app/stores/contentStore'

/** Of the viewer's own playlists, everywhere that they show. */
export const selectPlaylistKind = (selectedKind: 'audio' | 'video'): void =>
  contentStore.getState().setPlaylistNav({ selectedKind })
