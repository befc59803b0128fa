// Dialogs for the viewer's playlists and categories.
import { DialogFrame } from '../../kit/modals/DialogFrame'
import { lazyDialogContent } from '../../kit/modals/lazyDialogContent'
import type { PlaylistKind, SaveTarget } from '../../services/playlists/model'
import type { CategoryStep } from './settings/CategorySettings'
import type { PlaylistStep } from './settings/PlaylistSettings'

export type { SaveTarget } from '../../services/playlists/model'

const SaveToPlaylist = lazyDialogContent(async () => (await import('./save/SaveToPlaylist')).SaveToPlaylist)
const PlaylistSettings = lazyDialogContent(async () => (await import('./settings/PlaylistSettings')).PlaylistSettings)
const CategorySettings = lazyDialogContent(async () => (await import('./settings/CategorySettings')).CategorySettings)

type Closable = { onPressClose: () => void }

/** Adds a title, a season or a unit to one of the viewer's playlists, or to a new one. */
export const SaveToPlaylistModal = ({ payload, onPressClose }: Closable & { payload: SaveTarget }) => (
  <DialogFrame testID="save_to_playlist_modal" onClose={onPressClose}>
    <SaveToPlaylist payload={payload} onClose={onPressClose} />
  </DialogFrame>
)

type PlaylistProps = Closable & {
  kind: PlaylistKind
  /** The playlist to rename or delete. */
  targetPlaylistId?: string
  /** Whether a new playlist can be created. */
  allowAdd?: boolean
  initialStep?: PlaylistStep
}

export const PlaylistParametersModal = ({ onPressClose, ...props }: PlaylistProps) => (
  <DialogFrame testID="playlist_parameters_modal" onClose={onPressClose}>
    <PlaylistSettings {...props} onClose={onPressClose} />
  </DialogFrame>
)

/** Manages the categories of the current screen. */
export const CategoryParametersModal = ({ menu, onPressClose }: Closable & { menu?: CategoryStep }) => (
  <DialogFrame testID="category_parameters_modal" onClose={onPressClose}>
    <CategorySettings menu={menu} onClose={onPressClose} />
  </DialogFrame>
)
