import { useState } from 'react'
import { PlaylistsGrid } from '../../elements/rails/grids/PlaylistsGrid'
import { getLibraryPlaylistColumns } from './columns'
import { TYPES_FOCUS_KEY } from './LibrarySectionHeader'
import { buildLibraryRailStyling } from './sections'

/** The viewer's playlists of the chosen kind. */
export function LibraryPlaylistsBody({ takesFocus }: { takesFocus: boolean }) {
  const [styling] = useState(() => ({
    ...buildLibraryRailStyling('playlists', 'audio'),
    layout: getLibraryPlaylistColumns(),
  }))
  return <PlaylistsGrid styling={styling} hasPreferredFocus={takesFocus} nextFocusUp={TYPES_FOCUS_KEY} />
}
