import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import type { ReactNode } from 'react'
import { isPhone } from '../../base/app/device/platform'
import { getContentInset, useContentLeftOffset } from '../../base/app/layout/contentInsets'
import { getFontSize } from '../../base/app/layout/fontSize'
import { useNavigationClearance } from '../../base/app/layout/navigationClearance'
import { s } from '../../base/app/layout/sizes'
import { Navigation } from '../../base/app/routes/navigation'
import { testID } from '../../base/app/testId'
import { getTranslation } from '../../base/app/texts/texts'
import { MenuPill } from '../../elements/screen/categories/MenuPill'
import { NAVIGATION_MENU_TOP_GAP } from '../../elements/screen/categories/menuMeasures'
import { Icon } from '../../kit/components/icons/Icon'
import { Text } from '../../kit/components/texts/Text'
import { View } from '../../kit/focus/primitives'
import { getGlobalStyles } from '../../kit/styles/globalStyles'
import { ON_PAGE_COLOR } from '../../kit/styles/pageColors'
import { LibrarySelector, type SelectorProps } from './LibrarySelector'

export const TYPES_FOCUS_KEY = 'library-types'
export const BACK_BUTTON_FOCUS_KEY = 'back-button'

type Props = SelectorProps<string> & {
  title: string
  buttonStyleId: string | undefined
  /** Rendered between the back button and the types. */
  leading?: ReactNode
}

export function LibrarySectionHeader({ title, buttonStyleId, leading, ...types }: Props) {
  const { left } = useNavigationClearance()
  const inset = getContentInset('content')
  const contentLeft = useContentLeftOffset()
  const heading = (
    <Text
      testID="library_section_title_text"
      numberOfLines={1}
      style={{ flexShrink: 0, color: ON_PAGE_COLOR, fontSize: getFontSize('text-lg'), fontWeight: 'bold' }}
    >
      {title}
    </Text>
  )
  const controls = (
    <>
      <MenuPill
        selected={false}
        buttonStyleId={buttonStyleId}
        testID={testID('library', 'back', 'button')}
        accessibilityLabel={getTranslation('back')}
        focusOptions={{ focusKey: BACK_BUTTON_FOCUS_KEY, nextFocusDown: [TYPES_FOCUS_KEY] }}
        onPress={Navigation.goBack}
      >
        <Icon
          icon={faArrowLeft}
          size={getFontSize('text-2xl')}
          color={getGlobalStyles().getPressableText(buttonStyleId).color}
        />
      </MenuPill>
      {leading}
      <LibrarySelector
        {...types}
        webScrollControls
        focusKey={TYPES_FOCUS_KEY}
        nextFocusUp={[BACK_BUTTON_FOCUS_KEY, 'top-menu']}
        testIDPrefix="library_types"
      />
    </>
  )
  const row = { flexDirection: 'row', alignItems: 'center' } as const
  const margins = { marginTop: s(NAVIGATION_MENU_TOP_GAP), marginRight: inset, marginBottom: s(8) }
  if (isPhone()) {
    return (
      <View testID="library_section_header" style={{ ...margins, marginLeft: left + inset, gap: s(8) }}>
        <View style={row}>{controls}</View>
        {heading}
      </View>
    )
  }
  return (
    <View testID="library_section_header" style={{ ...row, ...margins, marginLeft: contentLeft, gap: s(8) }}>
      {heading}
      {controls}
    </View>
  )
}
