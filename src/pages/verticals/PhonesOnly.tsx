import { PlainText } from '../../kit/components/texts/PlainText'
import { View } from '../../kit/focus/primitives'

/** Tells the viewer that only phones support reels. */
export const PhonesOnly = () => (
  <View style={{ flexGrow: 1, alignItems: 'center', justifyContent: 'center' }}>
    <PlainText size="text-base">Verticals is mobile-only.</PlainText>
  </View>
)
