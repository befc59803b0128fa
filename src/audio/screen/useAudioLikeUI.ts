// What the players of audio and of feeds have in common: cover or picture, the controls over it, the panels, the keys.
import { useEffect, useState } from 'react'
import { flushSync } from 'react-dom'
import { useFocusEffectBackHandler } from '../../app/routes/backHandler'
import { setFocus } from '../../focus/focus'
import { useAudioStore } from '../service/audioStore'
import { unitId } from '../service/kinds'
import { useAudioKeys } from './useAudioKeys'
import { useMediaControlsTimeout } from './useMediaControlsTimeout'
import { useNextPreviousInfo } from './useNextPreviousInfo'

export type AudioMode = 'audio' | 'video'
/** The song list stands beside the controls; the others take their place. */
export type AudioPanel = 'songs' | 'episodes' | 'settings' | 'textSizing'

export type AudioUIOptions = { orientation: 'landscape' | 'portrait'; requestLeave: () => void }

/**
 * Each unit begins with its picture, if it has one; the listener's choice holds until the next. A feed begins without,
 * and there the choice holds for as long as there are pictures.
 */
function useMode(hasVideo: boolean) {
  const isFeed = useAudioStore(({ type }) => type === 'Feed')
  const unit = useAudioStore(({ contentState }) =>
    isFeed ? String(hasVideo) : `${contentState?.item?._id} ${unitId(contentState?.subItem)}`,
  )
  const [choice, setChoice] = useState<{ unit: string; mode: AudioMode }>()
  if (choice && choice.unit !== unit) setChoice(undefined)
  const mode: AudioMode = choice?.unit === unit ? choice.mode : hasVideo && !isFeed ? 'video' : 'audio'
  return { mode, toggleMode: () => setChoice({ unit, mode: mode === 'video' ? 'audio' : 'video' }) }
}

export function useAudioLikeUI({ orientation, requestLeave, hasVideo }: AudioUIOptions & { hasVideo: boolean }) {
  const isLandscape = orientation === 'landscape'
  const { mode, toggleMode } = useMode(hasVideo)
  const controls = useMediaControlsTimeout(isLandscape && mode === 'video')
  const [panel, setPanel] = useState<AudioPanel>()

  // After the last unit nothing follows: the picture that stands still then shows what can be done.
  const isPaused = useAudioStore(state => state.paused)
  const { resetControlsTimeout } = controls
  useEffect(() => {
    if (isPaused) resetControlsTimeout()
  }, [isPaused, resetControlsTimeout])

  /** Brings the controls back, in the place of any panel, with the focus on this button. */
  function showButton(focusKey: string): void {
    flushSync(() => {
      setPanel(undefined)
      controls.resetControlsTimeout()
    })
    setFocus(focusKey)
  }

  useAudioKeys({
    isListOpen: panel === 'songs' || panel === 'episodes',
    resetControlsTimeout: controls.resetControlsTimeout,
    showButton: focusKey => panel === undefined && showButton(focusKey),
    showSettings: () => setPanel('settings'),
  })

  useFocusEffectBackHandler(() => {
    if (panel === 'songs') setPanel(undefined)
    else requestLeave()
    return true
  }, [panel, requestLeave])

  const neighbours = useNextPreviousInfo()
  return {
    ...controls,
    ...neighbours,
    mode,
    toggleMode,
    panel,
    setPanel,
    showButton,
  }
}
