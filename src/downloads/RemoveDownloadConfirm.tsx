import { useAppStore } from '../app/stores/appStore'
import { showToast } from '../components/toasts/showToast'
import { Modal } from '../modals/Modal'
import { useGlobalStyles } from '../styles/globalStyles'
import { type RemovalRequest, requestStore } from './requests'

const close = () => requestStore.setState({ removal: undefined })

export function RemoveDownloadConfirm({ request }: { request: RemovalRequest }) {
  const { name, onConfirm, ...host } = request
  const { getModal } = useGlobalStyles()
  const modals = useAppStore(({ application }) => application.theme?.modals)
  return (
    <Modal
      {...host}
      type="remove_download"
      styling={getModal(modals?.downloads || modals?.exit)}
      title={name}
      setShowModal={close}
      submitChoice={() => {
        onConfirm()
        showToast('download_removed', 'success')
        close()
      }}
      testID="remove_download"
    />
  )
}
