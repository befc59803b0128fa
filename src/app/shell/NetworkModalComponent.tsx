import { useNetworkContext } from '../../content/network'
import { View } from '../../focus/primitives'
import { Modal } from '../../modals/Modal'
import { Navigation } from '../navigation'
import { ScreenNames } from '../screenNames'
import { useAppStore } from '../stores/appStore'

// Tells over every screen that the connection was lost.
export function NetworkModalComponent() {
  const { setShowModal } = useNetworkContext()
  const styling = useAppStore(({ application: { components, theme } }) =>
    components?.modals?.find(modal => modal._id === theme?.modals?.exit),
  )
  const signInAgain = () => {
    Navigation.navigate(ScreenNames.Login)
    setShowModal(false)
  }
  return (
    <View style={{ position: 'absolute', inset: 0, zIndex: 9999 }}>
      <Modal
        type="network_status_changed"
        testID="networkcontext_modal_element"
        styling={styling}
        submitChoice={signInAgain}
        setShowModal={setShowModal}
      />
    </View>
  )
}
