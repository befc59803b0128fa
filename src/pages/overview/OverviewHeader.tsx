import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { isPhone } from '../../base/app/device/platform'
import { getContentInset, getContentLeftOffset } from '../../base/app/layout/contentInsets'
import { getFontSize } from '../../base/app/layout/fontSize'
import { s } from '../../base/app/layout/sizes'
import { Navigation } from '../../base/app/routes/navigation'
import { useAppStore } from '../../base/app/stores/appStore'
import { getTranslation } from '../../base/app/texts/texts'
import type { RailDescriptor } from '../../base/schemas/descriptor/rail'
import { getTagline, nameOfRail } from '../../elements/rails/frame/railHeaderLines'
import { ButtonFrame } from '../../kit/components/buttons/ButtonFrame'
import { buttonLook } from '../../kit/components/buttons/buttonLook'
import { Icon } from '../../kit/components/icons/Icon'
import { Image } from '../../kit/components/images/Image'
import { Text } from '../../kit/components/texts/Text'
import { StyleSheet, View } from '../../kit/focus/primitives'
import { ON_PAGE_COLOR, pageColors } from '../../kit/styles/pageColors'

export const BACK_BUTTON_FOCUS_KEY = 'back-button'

/** The rail's title, with its image and tagline if there is an image. */
export function OverviewHeader({ rail, categoryName }: { rail: RailDescriptor; categoryName?: string }) {
  // Re-renders when the language changes, because the texts below are read without a hook.
  useAppStore(state => state.selectedLanguage)
  const { placement } = rail
  const image = rail.content?.list?.image
  const color = placement?.title_color || ON_PAGE_COLOR
  const { box } = buttonLook(rail)
  const { borderRadius } = box
  const marginLeft = getContentLeftOffset()
  const row = {
    flexDirection: 'row',
    alignItems: 'center',
    marginLeft,
    marginRight: getContentInset('content'),
  } as const

  const textLine = (name: string, size: string, text: string) => (
    <Text
      testID={`overview_hero_${name}_text`}
      numberOfLines={1}
      style={{ color, fontSize: getFontSize(size), fontWeight: placement?.title_bold ? 'bold' : 'normal' }}
    >
      {text}
    </Text>
  )
  const title = textLine('title', 'text-lg', nameOfRail(rail, categoryName))
  const back = (
    <ButtonFrame
      testID="overview_back_button"
      accessibilityLabel={getTranslation('back')}
      focusOptions={{ focusKey: BACK_BUTTON_FOCUS_KEY }}
      style={{ ...box, ...pageColors(box.backgroundColor), width: s(35), height: s(35) }}
      onPress={Navigation.goBack}
    >
      <Icon icon={faArrowLeft} color={color} size={getFontSize('text-2xl')} />
    </ButtonFrame>
  )

  if (!image) {
    return (
      <View testID="overview_hero_view_container" style={{ ...row, height: s(50), marginTop: s(10) }}>
        {back}
        <View
          testID="overview_hero_text_view_container"
          pointerEvents="none"
          style={[OVER_ROW, { paddingHorizontal: s(45) }]}
        >
          {title}
        </View>
      </View>
    )
  }
  return (
    <>
      {isPhone() && <View style={row}>{back}</View>}
      <View
        testID="overview_hero_view_container"
        style={{ ...row, gap: s(10), marginVertical: s(10), borderRadius, backgroundColor: 'rgba(0, 0, 0, 0.3)' }}
      >
        <Image
          testID="overview_hero_image_element"
          uri={image}
          contentFit="cover"
          style={{ width: s(100), height: s(100), borderRadius }}
        />
        <View testID="overview_hero_text_view_container" style={{ flexShrink: 1 }}>
          {title}
          {textLine('description', 'text-base', getTagline(rail))}
        </View>
      </View>
    </>
  )
}

const OVER_ROW = { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' } as const
