// The position isn't part of this state: the event `onAudioPlayerTimeUpdate` carries it.
import { createStore } from '../../base/app/stores/createStore'
import { NO_LEVEL } from '../profiles/parentalLock'
import type { AudioContentState, AudioGate, AudioPlayerType } from './types'

export type AudioState = {
  /** Undefined while the audio service is idle. */
  type: AudioPlayerType | undefined
  contentState: AudioContentState | undefined
  /** Whether the play button shows "play" instead of "pause". */
  paused: boolean
  /** In seconds, or 0 for a station and while the duration isn't known. */
  duration: number
  onRepeat: 'off' | 'on' | 'one'
  isShuffled: boolean
  desiredPlaybackRate: number
  /** Set while a page shows the video. */
  playerHost: string | undefined
  isParentalLocked: boolean
  /** The highest age level that the entered codes unlock, and when that unlock was last extended. */
  parentalUnlock: { level: number; at: number }
  gate: AudioGate | undefined
}

export const IDLE_AUDIO_STATE: Omit<AudioState, 'playerHost'> = {
  type: undefined,
  contentState: undefined,
  paused: false,
  duration: 0,
  onRepeat: 'off',
  isShuffled: false,
  desiredPlaybackRate: 1,
  isParentalLocked: false,
  parentalUnlock: { level: NO_LEVEL, at: 0 },
  gate: undefined,
}

export const audioStore = createStore<AudioState>(() => ({ ...IDLE_AUDIO_STATE, playerHost: undefined }))

export const useAudioStore = audioStore
