import { useAppStore } from '../../../base/app/stores/appStore'
import { exitApp } from '../../../base/host/exitApp'
import { Modal } from '../../../kit/modals/Modal'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import { useEASUpdates } from './useEASUpdates'

/** If the viewer closes the dialog, the application exits where that is possible. */
export function UpdateOffer() {
  const { showUpdateModal, doUpdate, hide } = useEASUpdates()
  const { getModal } = useGlobalStyles()
  const modalId = useAppStore(({ application }) => application.theme?.modals?.exit)
  if (!showUpdateModal) return null
  return (
    <Modal
      type="eas_update"
      styling={getModal(modalId)}
      submitChoice={doUpdate}
      setShowModal={() => exitApp() || hide()}
      testID="home_show_update_modal_element"
    />
  )
}
