import { PlainText } from '../components/texts/PlainText'
import { View } from '../focus/primitives'

/** No menu of another device leads to reels, but a link may. */
export const PhonesOnly = () => (
  <View style={{ flexGrow: 1, alignItems: 'center', justifyContent: 'center' }}>
    <PlainText size="text-base">Verticals is mobile-only.</PlainText>
  </View>
)
