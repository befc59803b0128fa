import { useNavigationClearance } from '../../app/layout/navigationClearance'
import { s } from '../../app/layout/sizes'
import { getTranslation } from '../../app/texts/texts'
import { PlainText } from '../../components/texts/PlainText'
import { View } from '../../focus/primitives'

const MARGIN = 15

/** Shown for routes without a screen in the descriptor. */
export function NoScreenFallback() {
  const { top, left } = useNavigationClearance()
  const padding = { paddingTop: top, paddingLeft: left + s(MARGIN), paddingRight: s(MARGIN) }
  return (
    <View style={{ flexGrow: 1, alignItems: 'center', justifyContent: 'center', ...padding }}>
      <PlainText size="text-lg">{getTranslation('no_screem_available')}</PlainText>
    </View>
  )
}
