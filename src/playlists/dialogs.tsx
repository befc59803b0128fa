// The dialogs about a viewer's own playlists and categories, as any page opens them. Each shows for as long as it is
// drawn; what it holds is loaded when it is first opened.
import { DialogFrame } from '../modals/DialogFrame'
import { lazyDialogContent } from '../modals/lazyDialogContent'
import type { PlaylistKind, SaveTarget } from './service/playlistModel'
import type { CategoryStep } from './settings/CategorySettings'
import type { PlaylistStep } from './settings/PlaylistSettings'

export type { SaveTarget } from './service/playlistModel'

const SaveToPlaylist = lazyDialogContent(async () => (await import('./save/SaveToPlaylist')).SaveToPlaylist)
const PlaylistSettings = lazyDialogContent(async () => (await import('./settings/PlaylistSettings')).PlaylistSettings)
const CategorySettings = lazyDialogContent(async () => (await import('./settings/CategorySettings')).CategorySettings)

type Closed = { onPressClose: () => void }

/** Adds a title, a season or a unit to one of the viewer's playlists, or to a new one. */
export const SaveToPlaylistModal = ({ payload, onPressClose }: Closed & { payload: SaveTarget }) => (
  <DialogFrame testID="save_to_playlist_modal" onClose={onPressClose}>
    <SaveToPlaylist payload={payload} onClose={onPressClose} />
  </DialogFrame>
)

type PlaylistProps = Closed & {
  kind: PlaylistKind
  /** The playlist to rename or delete. */
  targetPlaylistId?: string
  /** Offers to make a new one. */
  allowAdd?: boolean
  initialStep?: PlaylistStep
}

export const PlaylistParametersModal = ({ onPressClose, ...props }: PlaylistProps) => (
  <DialogFrame testID="playlist_parameters_modal" onClose={onPressClose}>
    <PlaylistSettings {...props} onClose={onPressClose} />
  </DialogFrame>
)

/** Of the screen that is in front. */
export const CategoryParametersModal = ({ menu, onPressClose }: Closed & { menu?: CategoryStep }) => (
  <DialogFrame testID="category_parameters_modal" onClose={onPressClose}>
    <CategorySettings menu={menu} onClose={onPressClose} />
  </DialogFrame>
)
