import { useAppStore } from '../../base/app/stores/appStore'
import { Modal } from '../../kit/modals/Modal'
import { useGlobalStyles } from '../../kit/styles/globalStyles'

/** Explains why a download doesn't start over mobile data. */
export function CellularDownloadModal({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { getModal } = useGlobalStyles()
  const modalId = useAppStore(({ application }) => application.theme?.modals?.exit)
  if (!visible) return null
  return (
    <Modal type="cellular_download" styling={getModal(modalId)} setShowModal={onClose} testID="cellular_download" />
  )
}
