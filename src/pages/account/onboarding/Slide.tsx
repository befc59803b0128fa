import { isMobile, isPWA } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { Image } from '../../../kit/components/images/Image'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'

type Props = { imageUrl: string; title?: string; info?: string }

export function Slide({ imageUrl, title, info }: Props) {
  const translate = useTranslation()
  const header = useAppStore(state => state.application.authentication?.onboarding?.header)
  const { width, height } = useRealDimensions()
  const edge = height * 0.3
  const text = { maxWidth: width * 0.8, textAlign: 'center' } as const
  return (
    <>
      <Text
        testID="onboarding_title_text_label"
        numberOfLines={2}
        style={{
          ...text,
          color: header?.title_color,
          fontSize: getFontSize('text-3xl'),
          fontWeight: header?.title_bold === true ? 'bold' : 'normal',
        }}
      >
        {title && translate(title)}
      </Text>
      <Image
        key={imageUrl}
        testID={isMobile() || isPWA() ? 'onboarding_feature_image' : 'onboarding_image_element_2'}
        uri={imageUrl}
        contentFit="contain"
        style={{ width: edge, height: edge, marginVertical: s(14) }}
      />
      {/* Slides without this text have an empty line instead. */}
      <Text
        testID="onboarding_info_text_label"
        style={{
          ...text,
          minHeight: getFontSize('text-lg') * 1.4,
          color: header?.sub_color,
          fontSize: getFontSize('text-lg'),
          fontWeight: header?.sub_bold === true ? 'bold' : 'normal',
        }}
      >
        {info && translate(info)}
      </Text>
    </>
  )
}

export function SlideDots({ count, index }: { count: number; index: number }) {
  const theme = useAppStore(state => state.application.theme)
  const edge = s(7)
  return (
    <View testID="onboarding_dots" style={{ flexDirection: 'row', gap: edge, marginTop: s(14) }}>
      {Array.from({ length: count }, (_, dotIndex) => (
        <View
          key={dotIndex}
          style={{
            width: edge,
            height: edge,
            borderRadius: edge,
            backgroundColor:
              dotIndex === index
                ? theme?.focus?.buttons?.focus?.backgroundColor || '#ffffff'
                : theme?.progresses?.base || '#333333',
          }}
        />
      ))}
    </View>
  )
}
