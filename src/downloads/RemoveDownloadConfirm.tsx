import { useAppStore } from '../app/stores/appStore'
import { getTranslation } from '../app/texts/texts'
import { showToast } from '../components/toasts/showToast'
import { Modal } from '../modals/Modal'
import { useGlobalStyles } from '../styles/globalStyles'
import { downloadDialogStore, type RemovalRequest } from './downloadDialogStore'

const close = () => downloadDialogStore.setState({ removal: undefined })

export function RemoveDownloadConfirm({ request }: { request: RemovalRequest }) {
  const { name, failure, onConfirm, ...host } = request
  const { getModal } = useGlobalStyles()
  const modals = useAppStore(({ application }) => application.theme?.modals)
  const dialog = {
    ...host,
    styling: getModal(modals?.downloads || modals?.exit),
    title: name,
    setShowModal: close,
    submitChoice() {
      onConfirm()
      showToast('download_removed', 'success')
      close()
    },
    testID: 'remove_download',
  }
  if (!failure) return <Modal {...dialog} type="remove_download" />
  const retry = () => {
    failure.retry()
    close()
  }
  return <Modal {...dialog} type="failed_download" subtext={getTranslation(failure.reason)} submitChoice2={retry} />
}
