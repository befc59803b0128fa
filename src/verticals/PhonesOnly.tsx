import { PlainText } from '../components/texts/PlainText'
import { View } from '../focus/primitives'

/** Says that only phones have reels. No menu of another device leads to them, but a link may. */
export const PhonesOnly = () => (
  <View style={{ flexGrow: 1, alignItems: 'center', justifyContent: 'center' }}>
    <PlainText size="text-base">Verticals is mobile-only.</PlainText>
  </View>
)
