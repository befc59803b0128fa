import { ScreenNames } from '../../app/routes/screenNames'
import { useAppStore } from '../../app/stores/appStore'
import { Modal } from '../../modals/Modal'
import { useGlobalStyles } from '../../styles/globalStyles'
import { resetNavigationTo } from '../service/startRoute'
import { forgotFlowStore } from './forgotFlowStore'

/** The code is of no more use: the viewer has to ask for a new one. `reason` is ready to be shown. */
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
