import { useEffect } from 'react'
import { useAppStore } from '../app/stores/appStore'
import { Modal } from '../modals/Modal'
import { keepControls } from '../player/service/keptControls'
import { useGlobalStyles } from '../styles/globalStyles'

/** Says why a download doesn't start over mobile data. */
export function CellularDownloadModal({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { getModal } = useGlobalStyles()
  const modalId = useAppStore(({ application }) => application.theme?.modals?.exit)
  // In a player, the button that opened it is one of the controls.
  useEffect(() => (visible ? keepControls() : undefined), [visible])
  if (!visible) return null
  return (
    <Modal type="cellular_download" styling={getModal(modalId)} setShowModal={onClose} testID="cellular_download" />
  )
}
