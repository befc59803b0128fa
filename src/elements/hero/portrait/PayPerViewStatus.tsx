import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { isSubItemData } from '../../../base/schemas/subItem'
import { buttonLook } from '../../../kit/components/buttons/buttonLook'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { colorShade } from '../../../kit/styles/colors'
import { payperviewStatus } from '../../../services/commerce/entitlements'
import { remainingAccess, remainingAccessText } from '../../../services/commerce/remainingAccess'
import type { ListedItem } from '../../../services/content/catalogue/contentLists'
import type { HeroStyling } from '../items/heroStyling'

function remainingText(item: ListedItem): string | undefined {
  if (isSubItemData(item) || !item.payperview?.enable) return undefined
  const { isPayPerView, timePayPerViewStart, timePayPerViewEnd } = payperviewStatus(item._contentType, item._id)
  return isPayPerView ? remainingAccessText(remainingAccess(timePayPerViewStart, timePayPerViewEnd)) : undefined
}

/** A badge with the remaining access to a title, in the corner of a card. */
export function PayPerViewStatus({ item, styling }: { item: ListedItem; styling: HeroStyling }) {
  const text = useProfileStore(() => remainingText(item))
  if (!text) return null
  const { box, color } = buttonLook(styling)
  return (
    <View
      testID="helpers_portrait_payperview_view_container_2"
      style={[
        box,
        { position: 'absolute', top: s(10), left: s(10), paddingVertical: s(4), paddingHorizontal: s(10) },
        { borderRadius: 100, backgroundColor: colorShade(box.backgroundColor ?? '#000000', 95) },
      ]}
    >
      <Text
        testID="helpers_portrait_payperview_text_label"
        style={{ color, fontWeight: 'bold', fontSize: getFontSize('text-sm') }}
      >
        {text}
      </Text>
    </View>
  )
}
