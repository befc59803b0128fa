import { getContentAreaWidth } from '../../base/app/layout/contentWidth'
import { s } from '../../base/app/layout/sizes'
import { useAppStore } from '../../base/app/stores/appStore'
import { getTranslation } from '../../base/app/texts/texts'
import { View } from '../focus/primitives'
import { useGlobalStyles } from '../styles/globalStyles'
import { ModalButton } from './buttons/ModalButton'
import { openNativeApp } from './nativeApp'
import { Text } from './texts/Text'

/** Offers to open the native application. */
export function RedirectBanner() {
  const modal = useGlobalStyles().getModal(useAppStore(state => state.application.theme?.modals?.parental))
  return (
    <View
      testID="redirect_banner_view_container"
      style={{
        alignSelf: 'flex-end',
        alignItems: 'center',
        justifyContent: 'center',
        gap: s(10),
        width: getContentAreaWidth(s(20)),
        minHeight: s(100),
        padding: s(10),
        marginTop: s(50),
        marginBottom: s(20),
        marginHorizontal: s(10),
        borderRadius: modal.border_radius,
        backgroundColor: modal.background_color,
      }}
    >
      <Text testID="redirect_banner_text_label" style={{ color: modal.title_color, fontSize: 20, textAlign: 'center' }}>
        {getTranslation('better_in_app')}
      </Text>
      <ModalButton testID="redirect_banner_button_action" labelKey="Use App" styling={modal} onPress={openNativeApp} />
    </View>
  )
}
