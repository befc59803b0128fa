import { useState } from 'react'
import { isTV } from '../../base/app/device/platform'
import { useBackAction } from '../../base/app/routes/backHandler'
import { useAppStore } from '../../base/app/stores/appStore'
import { exitApp } from '../../base/host/exitApp'
import { useGlobalStyles } from '../styles/globalStyles'
import { Modal } from './Modal'

const ANSWER_SECONDS = 5

type Props = {
  /** The page's own action for the back key. With it, the viewer isn't asked whether to exit. */
  onBack?: () => void
}

/** On a television, asks whether to exit the application when the back key has nothing else to do. */
export function ExitModal({ onBack }: Props) {
  const [isAsking, setAsking] = useState(false)
  const { getModal } = useGlobalStyles()
  const modalId = useAppStore(({ application }) => application.theme?.modals?.exit)

  useBackAction(onBack ?? (isTV() ? () => setAsking(true) : undefined))

  if (!isAsking) return null
  return (
    <Modal
      type="exit"
      styling={getModal(modalId)}
      timerTime={ANSWER_SECONDS}
      // If the application can't close itself, the dialog closes.
      submitChoice={() => setAsking(exitApp())}
      setShowModal={setAsking}
      testID="exitModal_modal_element"
    />
  )
}
