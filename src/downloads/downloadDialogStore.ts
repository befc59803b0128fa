// The open question about downloads. It is asked beside the page, so that it outlasts the button that asks.
import { createStore } from '../app/stores/createStore'
import type { ItemActionsHeader } from '../modals/itemActions/itemActions'

/** Where the question is drawn: a player has a place of its own for dialogs. */
export type ConfirmHost = { portalHostName?: string; bypassPlayerPortal?: boolean }

export type RemovalRequest = ConfirmHost & {
  name?: string
  /** Of a download that has failed. `reason`: the key of the text that says why. */
  failure?: { reason: string; retry: () => void }
  onConfirm: () => void
}

export type BatchRequest = {
  header: ItemActionsHeader
  /** Absent when nothing is missing. */
  onDownloadMissing?: () => void
  onRemove: () => void
}

export const downloadDialogStore = createStore<{ removal?: RemovalRequest; batch?: BatchRequest }>(() => ({}))
