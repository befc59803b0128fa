// What a details page has open: a dialog about its programme, its trailer. The dialogs of the gates keep their own state.
import { useReducer } from 'react'

export type DetailsState = {
  dialog: 'recording' | 'recordingWaiting' | 'reminder' | undefined
  /** The whole trailer plays, in place of the page. */
  watchTrailer: boolean
  trailerControlsShown: boolean
  canShowTrailer: boolean
}

export const initialDetailsState: DetailsState = {
  dialog: undefined,
  watchTrailer: false,
  trailerControlsShown: true,
  canShowTrailer: true,
}

const CHANGES = {
  SHOW_RECORDING: { dialog: 'recording' },
  RECORDING_SUBMIT_START: { dialog: 'recordingWaiting' },
  SHOW_REMINDER: { dialog: 'reminder' },
  HIDE_DIALOG: { dialog: undefined },
  START_TRAILER: { watchTrailer: true, trailerControlsShown: true },
  STOP_TRAILER: { watchTrailer: false },
  SHOW_TRAILER_CONTROLS: { trailerControlsShown: true },
  HIDE_TRAILER_CONTROLS: { trailerControlsShown: false },
} as const satisfies Record<string, Partial<DetailsState>>

export type DetailsAction = { type: keyof typeof CHANGES } | { type: 'SET_CAN_SHOW_TRAILER'; value: boolean }
export type DetailsDispatch = (action: DetailsAction) => void

export const detailsReducer = (state: DetailsState, action: DetailsAction): DetailsState => ({
  ...state,
  ...(action.type === 'SET_CAN_SHOW_TRAILER' ? { canShowTrailer: action.value } : CHANGES[action.type]),
})

/** The overrides are what the page starts with; later ones are ignored. */
export function useDetailsReducer(overrides?: Partial<DetailsState>) {
  const [state, dispatch] = useReducer(detailsReducer, { ...initialDetailsState, ...overrides })
  return { state, dispatch }
}
