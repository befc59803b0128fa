import { getFontSize } from '../../app/layout/fontSize'
import { s } from '../../app/layout/sizes'
import { useProfileStore } from '../../app/stores/profileStore'
import { payperviewStatus } from '../../commerce/service/entitlements'
import { remainingAccess, remainingAccessText } from '../../commerce/service/remainingAccess'
import { buttonLook } from '../../components/buttons/buttonLook'
import { Text } from '../../components/texts/Text'
import type { ListedItem } from '../../content/catalogue/contentLists'
import { View } from '../../focus/primitives'
import { isSubItemData } from '../../schemas/subItem'
import { colorShade } from '../../styles/colors'
import type { HeroStyling } from '../items/heroStyling'

function remainingText(item: ListedItem): string | undefined {
  if (isSubItemData(item) || !item.payperview?.enable) return undefined
  const { isPayPerView, timePayPerViewStart, timePayPerViewEnd } = payperviewStatus(item._contentType, item._id)
  return isPayPerView ? remainingAccessText(remainingAccess(timePayPerViewStart, timePayPerViewEnd)) : undefined
}

/** A badge in the corner of a card with the remaining time of a rental. */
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
