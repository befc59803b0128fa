import { Navigation } from '../app/routes/navigation'
import { ScreenNames } from '../app/routes/screenNames'
import { useAppStore } from '../app/stores/appStore'
import { useNetworkContext } from '../content/connection/network'
import { Modal } from '../modals/Modal'
import { useGlobalStyles } from '../styles/globalStyles'

/** The dialog above all pages that reports a lost connection. */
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
