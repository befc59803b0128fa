// A message of the operator, as defined in the descriptor.
import { isMobile, isPhone, isTablet, isWebBased } from '../../../base/app/device/platform'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { Image } from '../../../kit/components/images/Image'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import { messageDate, resolveMessageDescription } from '../../../services/commerce/messages'
import { adTileSizing, usePromotionLayout } from './layout'
import { PromotionFrame, PromotionPressable, type PromotionProps } from './PromotionFrame'

type PromoMessage = {
  name?: string
  date?: string
  image?: string
  translations?: { name?: string; description?: string }[]
}

export function PromotionsMessages(elementProps: PromotionProps<{ translations?: PromoMessage }>) {
  const { screenName, sides, marginBottom } = usePromotionLayout()
  const animatorOptions = useFocusStyles({ elementType: 'Rails' })
  const { color, ...look } = useGlobalStyles().getMessage()
  const message = elementProps.styling?.translations
  if (!message) return null

  const { name = '', image } = message
  const date = messageDate(message.date)
  const description = resolveMessageDescription(message.translations)
  const tile = adTileSizing(screenName, elementProps.styling)
  const growsWithContent = isPhone() || isTablet()
  const testIdOf = (part: string) => `promo_${screenName}_${part}`
  return (
    <View style={[sides, { marginBottom, borderRadius: look.borderRadius }]}>
      <PromotionFrame elementProps={elementProps}>
        <PromotionPressable
          elementProps={elementProps}
          // `Pressable` appends the rest of this id.
          testID={`promo_${screenName}`}
          accessibilityLabel={[name, date, description].filter(Boolean).join(' ')}
          animatorOptions={animatorOptions}
          style={[
            look,
            { flexDirection: 'row', overflow: 'hidden' },
            !growsWithContent && { height: tile.contentHeight, maxWidth: tile.contentWidth },
          ]}
        >
          {image && !isPhone() && (
            <Image
              uri={getCorrectStoragePrefix({ imageUrl: image, width: s(160), height: s(90) })}
              contentFit={isWebBased() ? 'cover' : 'contain'}
              testID="promo_image_element"
              style={{
                width: tile.contentHeight * (isTablet() ? 1.65 : 1.7),
                height: isTablet() ? tile.contentHeight - s(6) : '100%',
                borderRadius: look.borderRadius,
              }}
            />
          )}
          <View
            testID={testIdOf('text_view_container')}
            style={{ flex: 1, minWidth: 0, justifyContent: 'center', padding: s(10), gap: s(4) }}
          >
            <View
              testID={testIdOf('title_view_container')}
              style={{ flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', gap: s(10) }}
            >
              <Text
                testID="promo_text_label"
                numberOfLines={1}
                style={{ color, fontSize: getFontSize('text-base'), fontWeight: 'bold', minWidth: 0 }}
              >
                {name}
              </Text>
              <Text
                testID="promo_text_label_2"
                style={{ color, fontSize: getFontSize('text-sm'), flexShrink: 0, opacity: 0.7 }}
              >
                {date}
              </Text>
            </View>
            <View testID={testIdOf('description_view_container')}>
              <Text
                testID={testIdOf('description_text_label')}
                numberOfLines={isMobile() ? 6 : 5}
                style={{ color, fontSize: getFontSize('text-sm') }}
              >
                {description}
              </Text>
            </View>
          </View>
        </PromotionPressable>
      </PromotionFrame>
    </View>
  )
}
