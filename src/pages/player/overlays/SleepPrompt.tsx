import { appStore } from '../../../base/app/stores/appStore'
import { Modal } from '../../../kit/modals/Modal'
import { getGlobalStyles } from '../../../kit/styles/globalStyles'
import { pauseAutoplay } from '../../../services/player/previews/exclusivePreview'
import type { Session } from '../session/session'
import { restartSleepTimer } from '../session/sleepTimer'
import { leavePlayer } from '../session/switchTitle'

const SECONDS_TO_ANSWER = 10

/** Asks whether anybody is still watching, and closes the player if there is no answer. */
export function SleepPrompt({ session }: { session: Session }) {
  const isVisible = session.store(state => state.showsSleepPrompt)
  if (!isVisible) return null
  return (
    <Modal
      type="sleeptimer"
      testID="player_sleep_prompt"
      styling={getGlobalStyles().getModal(appStore.getState().application.theme?.modals?.sleeptimer)}
      timerTime={SECONDS_TO_ANSWER}
      setShowModal={() => restartSleepTimer(session)}
      submitChoice={() => {
        pauseAutoplay()
        leavePlayer(session)
      }}
    />
  )
}
