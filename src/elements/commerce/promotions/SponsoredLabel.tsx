import { getFontSize } from '../../../base/app/layout/fontSize'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import type { Style } from '../../../kit/focus/style'

/** The label that marks an ad. */
export function useSponsoredLabel() {
  const isPersonalized = useProfileStore(state => state.currentProfile.consent === true)
  const label = useTranslation()(isPersonalized ? 'sponsered_personalized_ad' : 'sponsered_ad')
  return { isPersonalized, label }
}

type Props = { size: string; testID: string; textTestID: string; style: Style; children: string }

export const SponsoredLabel = ({ size, testID, textTestID, style, children }: Props) => (
  <View testID={testID} style={[{ position: 'absolute', zIndex: 1 }, style]}>
    <Text testID={textTestID} style={{ color: '#ffffff', fontSize: getFontSize(size) }}>
      {children}
    </Text>
  </View>
)
