// The open dialog that offers to remove downloads. It renders beside the page, so that it stays open when the button
// that opened it disappears.
import { createStore } from '../../base/app/stores/createStore'
import type { ItemActionsHeader } from '../../kit/modals/itemActions/itemActions'

/** The overlay host in which the dialog renders: players have their own. */
export type ConfirmHost = { portalHostName?: string; bypassPlayerPortal?: boolean }

export type RemovalRequest = ConfirmHost & {
  name?: string
  /** Set if the download has failed or expired. `reason` is the text key of the error message. */
  failure?: { reason: string; retry: () => void }
  onConfirm: () => void
}

export type BatchRequest = {
  header: ItemActionsHeader
  onDownloadMissing?: () => void
  onRemove: () => void
}

export const downloadDialogStore = createStore<{ removal?: RemovalRequest; batch?: BatchRequest }>(() => ({}))
