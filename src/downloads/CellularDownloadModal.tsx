import { useEffect } from 'react'
import { useAppStore } from '../app/stores/appStore'
import { playerStore } from '../app/stores/playerStore'
import { Modal } from '../modals/Modal'
import { useGlobalStyles } from '../styles/globalStyles'

/** Says why a download doesn't start over mobile data. */
export function CellularDownloadModal({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { getModal } = useGlobalStyles()
  const modalId = useAppStore(({ application }) => application.theme?.modals?.exit)
  // In a player the button is one of the controls, and would take the dialog along when they hide.
  useEffect(() => {
    if (!visible) return
    const { preventControlsFromHiding } = playerStore.getState()
    playerStore.setState({ preventControlsFromHiding: true })
    return () => playerStore.setState({ preventControlsFromHiding })
  }, [visible])
  if (!visible) return null
  return (
    <Modal type="cellular_download" styling={getModal(modalId)} setShowModal={onClose} testID="cellular_download" />
  )
}
