// Reminds a subscriber that the subscription will be renewed.
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { formatUnixDate } from '../../../base/app/texts/formatUnixDate'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import { getSubscriberMessages, type SubscriberMessageSummary } from '../../../services/commerce/messages'
import { usePromotionLayout } from './layout'
import { PromotionFrame, PromotionPressable, type PromotionProps } from './PromotionFrame'
import { useFocusBorder } from './useFocusBorder'
import { usePromotionData } from './usePromotionData'

export function PromotionsSubscriberMessages(elementProps: PromotionProps & { data?: SubscriberMessageSummary }) {
  const { data } = usePromotionData(elementProps.data, getSubscriberMessages)
  const { sides, marginBottom } = usePromotionLayout()
  const { color, ...look } = useGlobalStyles().getMessage()
  const animatorOptions = useFocusBorder()
  if (!data) return null

  const { subject, timestamp, message } = data
  const date = timestamp ? formatUnixDate(timestamp, 'll') : ''
  const { backgroundColor, borderRadius } = look
  const bold = { color, fontWeight: 'bold' } as const
  return (
    <View style={{ ...sides, marginBottom, backgroundColor, borderRadius }}>
      <PromotionFrame elementProps={elementProps}>
        <PromotionPressable
          elementProps={elementProps}
          testID="message"
          accessibilityLabel={[subject, date, message].filter(Boolean).join(' ')}
          animatorOptions={animatorOptions}
          style={{ ...look, width: '100%' }}
        >
          <View testID="message_view_container_2" style={{ padding: s(12), gap: s(4) }}>
            <View
              testID="message_view_container_3"
              style={{ flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', gap: s(10) }}
            >
              <View testID="message_view_container_4" style={{ flexShrink: 1, minWidth: 0 }}>
                <Text testID="message_text_label" style={[bold, { fontSize: getFontSize('text-lg') }]}>
                  {subject}
                </Text>
              </View>
              <View testID="message_view_container_5" style={{ flexShrink: 0 }}>
                <Text testID="message_date_text" style={[bold, { fontSize: getFontSize('text-base') }]}>
                  {date}
                </Text>
              </View>
            </View>
            <Text
              testID="message_content_text"
              style={{ color, fontSize: getFontSize('text-base'), whiteSpace: 'pre-line' }}
            >
              {message}
            </Text>
          </View>
        </PromotionPressable>
      </PromotionFrame>
    </View>
  )
}
