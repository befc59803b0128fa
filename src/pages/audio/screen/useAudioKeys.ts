// Handles the keys of a remote on an audio player's page. The audio service itself handles play, pause, next and
// previous.
import { useCallback, useEffect, useState } from 'react'
import { useFocusEffect } from '../../../base/app/routes/page'
import { playerStore } from '../../../base/app/stores/playerStore'
import { getCurrentFocus } from '../../../kit/focus/focus'
import { useTVRemoteHandler } from '../../../kit/focus/moving/remote'
import { startPlayer } from '../../../services/audio/audioService'
import { type AudioState, audioStore } from '../../../services/audio/audioStore'
import { onNextAudio, onPreviousAudio } from '../../../services/audio/skip'
import { onForward, onPlayPause, onRewind, onScrubberPress } from '../../../services/audio/transport'
import type { StartRequest } from '../../../services/audio/types'
import {
  createLongSeek,
  getForwardSeekValue,
  getRewindSeekValue,
  SEEK_BAR_STEP_SECONDS,
} from '../../../services/player/seekSteps'
import { createChannelHistory } from '../../../services/player/titles/channelHistory'
import { manageFavorite } from '../../../services/profiles/lists/favorites'
import { useReminderContext } from '../../../services/profiles/reminders/context'
import { getAudioSourceId, nowPlayingCollectionItem } from './nowPlayingData'

/** Returns a function that plays the previous audio again. */
function usePreviousSource(): () => void {
  const [history] = useState(createChannelHistory<StartRequest>)
  useEffect(() => {
    function record({ type, contentState }: AudioState): void {
      const id = type && contentState && getAudioSourceId(type, contentState)
      if (id) history.recordSourceChange({ id, data: { type, contentState } })
    }
    record(audioStore.getState())
    return audioStore.subscribe(record)
  }, [history])
  return () => {
    const previous = history.getPreviousSource()
    if (previous) startPlayer(previous.data)
  }
}

function toggleFavorite(): void {
  const { type, contentState } = audioStore.getState()
  const item = nowPlayingCollectionItem(type, contentState)
  if (item) manageFavorite({ item })
}

type ButtonKey = [focusKey: string, action?: () => unknown]

const BUTTON_KEYS = new Map(
  Object.entries<ButtonKey>({
    play: ['playpause'],
    pause: ['playpause'],
    playPause: ['playpause'],
    space: ['playpause', onPlayPause],
    next: ['next'],
    previous: ['previous'],
    channelUp: ['next', onNextAudio],
    channelDown: ['previous', onPreviousAudio],
    rewind: ['rewind', () => onRewind(getRewindSeekValue())],
    fastForward: ['forward', () => onForward(getForwardSeekValue())],
    bookmark: ['favorite', toggleFavorite],
  }),
)

type Controls = {
  /** Whether a list of units is open. */
  isListOpen: boolean
  resetControlsTimeout(): void
  showButton(focusKey: string): void
  showSettings(): void
}

export function useAudioKeys({ isListOpen, resetControlsTimeout, showButton, showSettings }: Controls): void {
  const { currentReminder } = useReminderContext()
  const [{ startLongSeek, stopLongSeek }] = useState(() => createLongSeek(onScrubberPress))
  // Ends a long seek when another page covers this one.
  useFocusEffect(useCallback(() => stopLongSeek, [stopLongSeek]))
  const playPreviousSource = usePreviousSource()

  useTVRemoteHandler(({ eventType: key, eventKeyAction: action }) => {
    const arrow = key === 'left' ? -1 : key === 'right' ? 1 : undefined
    if (arrow && action === 'up') stopLongSeek()
    const isDialogOpen = currentReminder || audioStore.getState().gate || playerStore.getState().leavePromptOpen
    if (isDialogOpen || isListOpen || key === 'back' || key === 'menu' || (!arrow && action !== 'down')) return
    const isScrubberFocused = getCurrentFocus() === 'scrubber'
    const [focusKey, act] = BUTTON_KEYS.get(key) ?? []
    resetControlsTimeout()
    act?.()
    if (focusKey) showButton(focusKey)
    else if (key === 'captions') showSettings()
    else if (key === 'previousChannel') playPreviousSource()
    else if (isScrubberFocused && key === 'select') onPlayPause()
    else if (isScrubberFocused && arrow && action === 'longPress') startLongSeek(arrow)
    else if (isScrubberFocused && arrow && action === 'down') onScrubberPress(arrow * SEEK_BAR_STEP_SECONDS)
  })
}
