import { useState } from 'react'
import { PlaylistsGrid } from '../../elements/rails/grids/PlaylistsGrid'
import { TYPES_FOCUS_KEY } from './LibrarySectionHeader'
import { getLibraryPlaylistColumns } from './libraryColumns'
import { buildLibraryRailStyling } from './librarySections'

/** The viewer's playlists of the chosen kind. */
export function LibraryPlaylistsBody({ takesFocus }: { takesFocus: boolean }) {
  const [styling] = useState(() => ({
    ...buildLibraryRailStyling('playlists', 'audio'),
    layout: getLibraryPlaylistColumns(),
  }))
  return <PlaylistsGrid styling={styling} hasPreferredFocus={takesFocus} nextFocusUp={TYPES_FOCUS_KEY} />
}
