// What the keys of a remote do on an audio player. Play, pause, stop, next and previous are answered by the service, on
// every page: here they only lead the focus to their button.
import { useCallback, useEffect, useState } from 'react'
import { useFocusEffect } from '../../app/routes/page'
import { playerStore } from '../../app/stores/playerStore'
import { getCurrentFocus } from '../../focus/focus'
import { useTVRemoteHandler } from '../../focus/moving/remote'
import { createLongSeek, getForwardSeekValue, getRewindSeekValue, STEP_SECONDS } from '../../player/service/seekSteps'
import { createSourceHistory } from '../../player/service/titles/sourceHistory'
import { manageFavorite } from '../../profiles/service/lists/favorites'
import { useReminderContext } from '../../profiles/service/reminders/reminderContext'
import { startPlayer } from '../service/audioService'
import { type AudioState, audioStore } from '../service/audioStore'
import type { StartRequest } from '../service/audioTypes'
import { onNextAudio, onPreviousAudio } from '../service/steps'
import { onForward, onPlayPause, onRewind, onScrubberPress } from '../service/transport'
import { getAudioSourceId, nowPlayingCollectionItem } from './nowPlayingData'

/** Gives the way back to what played before. It is forgotten with the screen: the next may be another profile's. */
function usePreviousSource(): () => void {
  // The function is handed over uncalled, so React creates one history and keeps it as long as the
  // screen.
  const [history] = useState(createSourceHistory<StartRequest>)
  // Subscribing reports just later changes, so what plays already is recorded first by hand. A
  // source with an empty id is left out. The id joins prefix, item and place: 'x', 'a1' and 2 give
  // 'x-a1-2', so two episodes of one podcast are two sources.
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

/**
 * Reads the store at the press, so it needs no values from a render and can stand in the constant
 * table below.
 */
function toggleFavorite(): void {
  const { type, contentState } = audioStore.getState()
  const item = nowPlayingCollectionItem(type, contentState)
  if (item) manageFavorite({ item })
}

type ButtonKey = [focusKey: string, action?: () => unknown]

/**
 * Entries without an action just show their button, because the service answers those keys itself;
 * an action here would make them act twice. The seek values are read inside arrow functions, so at
 * the press and not when the module loads.
 */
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
  /** A list is open, and the keys are its own. */
  isListOpen: boolean
  resetControlsTimeout(): void
  showButton(focusKey: string): void
  showSettings(): void
}

export function useAudioKeys({ isListOpen, resetControlsTimeout, showButton, showSettings }: Controls): void {
  const { currentReminder } = useReminderContext()
  const [{ startLongSeek, stopLongSeek }] = useState(() => createLongSeek(onScrubberPress))
  // A covered page doesn't hear that the key is let go.
  useFocusEffect(useCallback(() => stopLongSeek, [stopLongSeek]))
  const playPreviousSource = usePreviousSource()

  useTVRemoteHandler(({ eventType: key, eventKeyAction: action }) => {
    const arrow = key === 'left' ? -1 : key === 'right' ? 1 : undefined
    // Comes before the checks below, so letting go ends a long seek even if a prompt or a list has
    // opened in the meantime.
    if (arrow && action === 'up') stopLongSeek()
    const isAsking = currentReminder || audioStore.getState().gate || playerStore.getState().leavePromptOpen
    // Arrows go on with whatever action they have, since longPress is needed below; other keys
    // count on 'down' alone, so that their release doesn't act a second time.
    if (isAsking || isListOpen || key === 'back' || key === 'menu' || (!arrow && action !== 'down')) return
    // Read before showButton, which may move the focus.
    const isOnBar = getCurrentFocus() === 'scrubber'
    const [focusKey, act] = BUTTON_KEYS.get(key) ?? []
    resetControlsTimeout()
    act?.()
    // The first match wins. On the scrubber, a left press seeks by minus STEP_SECONDS and a right
    // press by plus STEP_SECONDS, while a long press hands just the direction to the long seek.
    // Away from the scrubber, an arrow does no more here than renew the timeout.
    if (focusKey) showButton(focusKey)
    else if (key === 'captions') showSettings()
    else if (key === 'previousChannel') playPreviousSource()
    else if (isOnBar && key === 'select') onPlayPause()
    else if (isOnBar && arrow && action === 'longPress') startLongSeek(arrow)
    else if (isOnBar && arrow && action === 'down') onScrubberPress(arrow * STEP_SECONDS)
  })
}
