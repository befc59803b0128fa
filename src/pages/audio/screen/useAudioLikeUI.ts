// The state that the players of audio and of feeds share: cover or video, controls, panels and keys.
import { useEffect, useState } from 'react'
import { flushSync } from 'react-dom'
import { useFocusEffectBackHandler } from '../../../base/app/routes/backHandler'
import { setFocus } from '../../../kit/focus/focus'
import { useAudioStore } from '../../../services/audio/audioStore'
import { unitId } from '../../../services/audio/typeConfig'
import { useAudioKeys } from './useAudioKeys'
import { useMediaControlsTimeout } from './useMediaControlsTimeout'
import { useNextPreviousInfo } from './useNextPreviousInfo'

export type AudioMode = 'audio' | 'video'
/** The song list is shown beside the controls; the other panels replace them. */
export type AudioPanel = 'songs' | 'episodes' | 'settings' | 'textSizing'

export type AudioUIOptions = { orientation: 'landscape' | 'portrait'; requestLeave: () => void }

/** Units start with their video, if they have one; a feed starts with the cover. */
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

  // Shows the controls when playback pauses.
  const isPaused = useAudioStore(state => state.paused)
  const { resetControlsTimeout } = controls
  useEffect(() => {
    if (isPaused) resetControlsTimeout()
  }, [isPaused, resetControlsTimeout])

  /** Shows the controls instead of any panel, and focuses this button. */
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

  const nextPreviousInfo = useNextPreviousInfo()
  return {
    ...controls,
    ...nextPreviousInfo,
    mode,
    toggleMode,
    panel,
    setPanel,
    showButton,
  }
}
