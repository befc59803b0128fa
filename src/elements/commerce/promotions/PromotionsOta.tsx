// Announces a newer build, with a button that reloads the application.
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { reloadPage } from '../../../base/host/page'
import type { HeaderDescriptor } from '../../../base/schemas/descriptor/header'
import { buttonLookById } from '../../../kit/components/buttons/buttonLook'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { parseMeasures } from '../../../kit/styles/measures'
import { ON_PAGE_COLOR, pageColors } from '../../../kit/styles/pageColors'
import { getUpdateNotice, type UpdateNotice } from '../../../services/commerce/updateNotice'
import { usePromotionLayout } from './layout'
import { PromotionFrame, PromotionPressable, type PromotionProps } from './PromotionFrame'
import { useFocusBorder } from './useFocusBorder'
import { usePromotionData } from './usePromotionData'

type Props = PromotionProps<NonNullable<HeaderDescriptor['otas']>> & { data?: UpdateNotice }

export function PromotionsOta(elementProps: Props) {
  const { data: notice } = usePromotionData(elementProps.data, getUpdateNotice)
  const { sides, marginBottom } = usePromotionLayout()
  const animatorOptions = useFocusBorder()
  if (!notice) return null

  const { general, texts, components } = elementProps.styling ?? {}
  const { background_color, border_color, border_width = 0, border_radius = 0 } = parseMeasures(general ?? {})
  const { show_title, show_subtext, title_color } = parseMeasures(texts ?? {})
  const color = title_color || ON_PAGE_COLOR
  const button = buttonLookById(components?.button?._id)
  const label = getTranslation('install')
  return (
    <PromotionFrame elementProps={elementProps}>
      <View
        testID="ota_view_container"
        style={{
          ...sides,
          marginBottom,
          flexDirection: 'row',
          alignItems: 'center',
          justifyContent: 'space-between',
          gap: s(12),
          padding: s(12),
          ...pageColors(background_color),
          backgroundColor: background_color,
          borderColor: border_color,
          borderWidth: border_width,
          borderRadius: border_radius,
        }}
      >
        <View testID="ota_title_view_container" style={{ flex: 1, minWidth: 0, gap: s(2) }}>
          {show_title && (
            <Text testID="ota_title_text_label" style={{ color, fontSize: getFontSize('text-base') }}>
              {notice.title}
            </Text>
          )}
          {show_subtext && (
            <Text testID="ota_sub_text_label" style={{ color, fontSize: getFontSize('text-sm') }}>
              {notice.sub}
            </Text>
          )}
        </View>
        <View testID="ota_button_view_container">
          <PromotionPressable
            elementProps={elementProps}
            testID="ota_button_action"
            accessibilityLabel={label}
            animatorOptions={animatorOptions}
            onPress={reloadPage}
            style={{ borderRadius: button.box.borderRadius + s(2) }}
          >
            <View
              testID="ota_button_view_container_2"
              style={[button.box, { width: s(100), height: s(35), alignItems: 'center', justifyContent: 'center' }]}
            >
              <Text
                testID="ota_button_text_label"
                numberOfLines={1}
                style={[button.label, { fontSize: getFontSize('text-base') }]}
              >
                {label}
              </Text>
            </View>
          </PromotionPressable>
        </View>
      </View>
    </PromotionFrame>
  )
}
