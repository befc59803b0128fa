import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useAppStore } from '../../../base/app/stores/appStore'
import { Modal } from '../../../kit/modals/Modal'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import { resetNavigationTo } from '../../../services/account/startRoute'
import { forgotFlowStore } from './forgotFlowStore'

/** Shows why the reset has failed, and leads back to the request for a new code. */
export function StartAgainModal({ testID, reason }: { testID: string; reason: string }) {
  const { getModal } = useGlobalStyles()
  const modalId = useAppStore(state => state.application.theme?.modals?.exit)
  return (
    <Modal
      type="error"
      testID={testID}
      error={reason}
      styling={getModal(modalId)}
      setShowModal={() => {
        forgotFlowStore.getState().reset()
        resetNavigationTo(ScreenNames.Forgot)
      }}
    />
  )
}
