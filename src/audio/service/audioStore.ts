// What screens know of the sound that goes on while they change. The position isn't here: it travels on the event bus.
import { createStore } from '../../app/stores/createStore'
import { NO_LEVEL } from '../../profiles/service/parentalLock'
import type { AudioContentState, AudioGate, AudioPlayerType } from './audioTypes'

export type AudioState = {
  /** None while the service is idle. */
  type: AudioPlayerType | undefined
  contentState: AudioContentState | undefined
  /** What the button shows. The short stop of a seek or of a broken line is no pause. */
  paused: boolean
  /** Seconds; 0 until it is known, and for a station. */
  duration: number
  onRepeat: 'off' | 'on' | 'one'
  isShuffled: boolean
  desiredPlaybackRate: number
  /** Set while a screen shows the picture. */
  playerHost: string | undefined
  isParentalLocked: boolean
  /** Up to which level the code was entered, and when that last served. */
  opened: { level: number; at: number }
  gate: AudioGate | undefined
}

export const IDLE = {
  type: undefined,
  contentState: undefined,
  paused: false,
  duration: 0,
  onRepeat: 'off',
  isShuffled: false,
  desiredPlaybackRate: 1,
  isParentalLocked: false,
  opened: { level: NO_LEVEL, at: 0 },
  gate: undefined,
} as const

export const audioStore = createStore<AudioState>(() => ({ ...IDLE, playerHost: undefined }))

export const useAudioStore = audioStore
