import { isMobile, isPWA } from '../../app/device/platform'
import { getFontSize } from '../../app/layout/fontSize'
import { s } from '../../app/layout/sizes'
import { useRealDimensions } from '../../app/layout/windowDimensions'
import { useAppStore } from '../../app/stores/appStore'
import { useTranslation } from '../../app/texts/useTranslation'
import { Image } from '../../components/images/Image'
import { Text } from '../../components/texts/Text'
import { View } from '../../focus/primitives'

type Props = { picture: string; title?: string; info?: string }

export function Slide({ picture, title, info }: Props) {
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
        key={picture}
        testID={isMobile() || isPWA() ? 'onboarding_feature_image' : 'onboarding_image_element_2'}
        uri={picture}
        contentFit="contain"
        style={{ width: edge, height: edge, marginVertical: s(14) }}
      />
      {/* One line has its place on every slide, so that the buttons stay where they are. */}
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

export function Dots({ count, index }: { count: number; index: number }) {
  const theme = useAppStore(state => state.application.theme)
  const edge = s(7)
  return (
    <View testID="onboarding_dots" style={{ flexDirection: 'row', gap: edge, marginTop: s(14) }}>
      {Array.from({ length: count }, (_, at) => (
        <View
          key={at}
          style={{
            width: edge,
            height: edge,
            borderRadius: edge,
            backgroundColor:
              at === index
                ? theme?.focus?.buttons?.focus?.backgroundColor || '#ffffff'
                : theme?.progresses?.base || '#333333',
          }}
        />
      ))}
    </View>
  )
}
