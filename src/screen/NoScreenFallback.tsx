import { s } from '../app/sizes'
import { getTranslation } from '../app/texts'
import { useRealDimensions } from '../app/windowDimensions'
import { PlainText } from '../components/PlainText'
import { View } from '../focus/primitives'
import { useNavigationClearance } from './navigationClearance'

/** For routes that the descriptor has no screen for. */
export function NoScreenFallback() {
  const { width } = useRealDimensions()
  const { top } = useNavigationClearance()
  return (
    <View style={{ width: width - s(10), marginTop: top + s(5), alignItems: 'center', backgroundColor: '#000000' }}>
      <PlainText size="text-lg">{getTranslation('no_screem_available')}</PlainText>
    </View>
  )
}
