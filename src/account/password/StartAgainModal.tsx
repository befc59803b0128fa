import { ScreenNames } from '../../app/routes/screenNames'
import { useAppStore } from '../../app/stores/appStore'
import { useTranslation } from '../../app/texts/useTranslation'
import { Modal } from '../../modals/Modal'
import { useGlobalStyles } from '../../styles/globalStyles'
import { replaceAllWith } from '../service/startRoute'
import { forgotFlowStore } from './forgotFlowStore'

/** The code is of no more use: the viewer has to ask for a new one. */
export function StartAgainModal({ testID, reason }: { testID: string; reason: string }) {
  const translate = useTranslation()
  const { getModal } = useGlobalStyles()
  const modalId = useAppStore(state => state.application.theme?.modals?.exit)
  return (
    <Modal
      type="error"
      testID={testID}
      error={translate(reason)}
      styling={getModal(modalId)}
      setShowModal={() => {
        forgotFlowStore.getState().reset()
        replaceAllWith(ScreenNames.Forgot)
      }}
    />
  )
}
