// The open dialog in `DetailsModals`, if any.
import { useReducer } from 'react'
import type { SaveTarget } from '../../../services/playlists/model'

export type DetailsState =
  | { dialog: 'recording' | 'recordingWaiting' | 'reminder' | undefined }
  /** The dialog in which the viewer adds `target` to a playlist. */
  | { dialog: 'playlists'; target: SaveTarget }

const initialDetailsState: DetailsState = { dialog: undefined }

const CHANGES = {
  SHOW_RECORDING: { dialog: 'recording' },
  RECORDING_SUBMIT_START: { dialog: 'recordingWaiting' },
  SHOW_REMINDER: { dialog: 'reminder' },
  HIDE_DIALOG: { dialog: undefined },
} as const satisfies Record<string, DetailsState>

type DetailsAction = { type: keyof typeof CHANGES } | { type: 'SHOW_PLAYLISTS'; target: SaveTarget }
export type DetailsDispatch = (action: DetailsAction) => void

const detailsReducer = (_state: DetailsState, action: DetailsAction): DetailsState =>
  action.type === 'SHOW_PLAYLISTS' ? { dialog: 'playlists', target: action.target } : CHANGES[action.type]

export function useDetailsReducer() {
  const [state, dispatch] = useReducer(detailsReducer, initialDetailsState)
  return { state, dispatch }
}
