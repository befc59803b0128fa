import { useNavigationClearance } from '../../app/layout/navigationClearance'
import { getTranslation } from '../../app/texts/texts'
import { PlainText } from '../../components/texts/PlainText'
import { View } from '../../focus/primitives'

/** For routes that the descriptor has no screen for. */
export function NoScreenFallback() {
  const { top, left } = useNavigationClearance()
  return (
    <View style={{ flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingTop: top, paddingLeft: left }}>
      <PlainText size="text-lg">{getTranslation('no_screem_available')}</PlainText>
    </View>
  )
}
