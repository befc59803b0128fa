import { getGlobals } from '../../base/app/deployment/globals'
import { isTV } from '../../base/app/device/platform'
import { OVERSCAN } from '../../base/app/layout/contentInsets'
import { getFontSize } from '../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../base/app/layout/insets'
import { s } from '../../base/app/layout/sizes'
import { useAppStore } from '../../base/app/stores/appStore'
import { View } from '../focus/primitives'
import { Text } from './texts/Text'

export function VersionCode() {
  const header = useAppStore(state => state.application.authentication?.login?.header)
  const { bottom } = useSafeAreaInsets()
  const { horizontal, vertical } = isTV() ? OVERSCAN : { horizontal: 5, vertical: 5 }
  return (
    <View style={{ position: 'absolute', left: s(horizontal), bottom: s(vertical) + bottom }}>
      <Text
        testID="vercion_code_text_label"
        style={{
          fontSize: getFontSize('text-sm'),
          fontWeight: header?.title_bold === true ? 'bold' : 'normal',
          color: header?.title_color,
          textAlign: 'center',
          opacity: 0.7,
        }}
      >
        {getGlobals().App_Version}
      </Text>
    </View>
  )
}
