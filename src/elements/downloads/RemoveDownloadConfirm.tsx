import { useAppStore } from '../../base/app/stores/appStore'
import { getTranslation } from '../../base/app/texts/texts'
import { showToast } from '../../kit/components/toasts/showToast'
import { Modal } from '../../kit/modals/Modal'
import { useGlobalStyles } from '../../kit/styles/globalStyles'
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
