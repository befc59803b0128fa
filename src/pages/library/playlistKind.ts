import { contentStore } from '../../base/app/stores/contentStore'

/** Selects audio or video playlists for the pages that list the viewer's playlists. */
export const selectPlaylistKind = (selectedKind: 'audio' | 'video'): void =>
  contentStore.getState().setPlaylistNav({ selectedKind })
