// Decides what happens to the audio when the listener leaves the player: it continues, it stops, or a dialog asks.
import { useEffect, useState } from 'react'
import { getPerfFlags } from '../../../base/app/performance/performanceFlags'
import { Navigation } from '../../../base/app/routes/navigation'
import { appStore } from '../../../base/app/stores/appStore'
import { playerStore } from '../../../base/app/stores/playerStore'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import { Modal } from '../../../kit/modals/Modal'
import { getGlobalStyles } from '../../../kit/styles/globalStyles'
import { destroyPlayer } from '../../../services/audio/audioService'
import { audioStore } from '../../../services/audio/audioStore'
import { onBack } from '../../../services/audio/progress'
import { AUDIO_PLAYER_MODAL_HOST } from './modalHost'

function resolveExitBehavior(element: PlayerDescriptor | undefined): 'continue' | 'stop' | 'ask' {
  const behavior = element?.settings?.on_exit_behavior
  return behavior === 'continue' || behavior === 'stop' ? behavior : 'ask'
}

type Options = { modalType: 'leaving_audioplayer' | 'leaving_feedsplayer'; element: PlayerDescriptor | undefined }

/** Returns a function for leaving the player, and the dialog `prompt`, which the caller has to render. */
export function useLeavePlayerPrompt({ modalType, element }: Options) {
  const [showModal, setShowModal] = useState(false)
  useEffect(() => {
    playerStore.setState({ leavePromptOpen: showModal })
    return () => playerStore.setState({ leavePromptOpen: false })
  }, [showModal])

  function onContinue(): void {
    setShowModal(false)
    onBack()
  }

  function onStop(): void {
    setShowModal(false)
    destroyPlayer()
    Navigation.goBack()
  }

  function requestLeave(): void {
    const { type, isParentalLocked } = audioStore.getState()
    const canContinue = type !== undefined && !isParentalLocked && getPerfFlags().backgroundAudio
    const behavior = canContinue ? resolveExitBehavior(element) : 'stop'
    if (behavior === 'continue') onContinue()
    else if (behavior === 'stop') onStop()
    else setShowModal(true)
  }

  const modals = appStore.getState().application.theme?.modals
  const prompt = showModal && (
    <Modal
      type={modalType}
      styling={getGlobalStyles().getModal(modals?.continueplaying || modals?.exit)}
      portalHostName={AUDIO_PLAYER_MODAL_HOST}
      testID={`${modalType}_modal`}
      setShowModal={setShowModal}
      submitChoice={onStop}
      submitChoice2={onContinue}
    />
  )
  return { requestLeave, prompt }
}
