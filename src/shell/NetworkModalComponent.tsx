import { useEffect, useState } from 'react'
import { Navigation } from '../app/routes/navigation'
import { ScreenNames } from '../app/routes/screenNames'
import { useAppStore } from '../app/stores/appStore'
import { useNetworkContext } from '../content/connection/network'
import { Modal } from '../modals/Modal'
import { usePlaysFromDevice } from '../player/service/media/playingFromDevice'
import { useGlobalStyles } from '../styles/globalStyles'

/** A film that was streamed goes on from the device after a moment, and so does the next episode. */
const TAKEOVER_MS = 1000

/** Tells over every screen that the connection was lost. What plays from the device isn't disturbed. */
export function NetworkModalComponent() {
  const { setShowModal } = useNetworkContext()
  const { getModal } = useGlobalStyles()
  const modalId = useAppStore(({ application }) => application.theme?.modals?.exit)
  const playsFromDevice = usePlaysFromDevice()
  const [isDue, setDue] = useState(false)
  useEffect(() => {
    if (playsFromDevice) return
    const timer = setTimeout(setDue, TAKEOVER_MS, true)
    return () => {
      clearTimeout(timer)
      setDue(false)
    }
  }, [playsFromDevice])
  if (playsFromDevice || !isDue) return null
  const signInAgain = () => {
    Navigation.navigate(ScreenNames.Login)
    setShowModal(false)
  }
  return (
    <Modal
      type="network_status_changed"
      testID="networkcontext_modal_element"
      styling={getModal(modalId)}
      submitChoice={signInAgain}
      setShowModal={setShowModal}
    />
  )
}
