import { CentredText } from '../../kit/components/texts/CentredText'
import { View } from '../../kit/focus/primitives'

/** Tells the viewer that only phones support reels. */
export const PhonesOnlyNotice = () => (
  <View style={{ flexGrow: 1, alignItems: 'center', justifyContent: 'center' }}>
    <CentredText size="text-base">Verticals is mobile-only.</CentredText>
  </View>
)
