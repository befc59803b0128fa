import { Navigation } from '../base/app/routes/navigation'
import { ScreenNames } from '../base/app/routes/screenNames'
import { useAppStore } from '../base/app/stores/appStore'
import { Modal } from '../kit/modals/Modal'
import { useGlobalStyles } from '../kit/styles/globalStyles'
import { useNetworkContext } from '../services/content/connection/network'

/** The dialog that reports a lost connection. */
export function NetworkModalComponent() {
  const { setShowModal } = useNetworkContext()
  const { getModal } = useGlobalStyles()
  const modalId = useAppStore(({ application }) => application.theme?.modals?.exit)
  const signInAgain = () => {
    Navigation.navigate(ScreenNames.Login)
    setShowModal(false)
  }
  return (
    <Modal
      type="network_status_changed"
      testID="networkcontext_modal_element"
      styling={getModal(modalId)}
      submitChoice={signInAgain}
      setShowModal={setShowModal}
    />
  )
}
