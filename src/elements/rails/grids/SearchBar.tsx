// The keyboard of a search by remote control, and the bar that shows the typed text.
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { memo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { isLeftNavigator } from '../../../base/app/routes/navigatorTypes'
import { a11yProps } from '../../../base/app/testId'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import type { HeaderDescriptor } from '../../../base/schemas/descriptor/header'
import { Icon } from '../../../kit/components/icons/Icon'
import { getRoundedContentInset } from '../../../kit/components/roundedContentInset'
import { Text } from '../../../kit/components/texts/Text'
import { fieldLook } from '../../../kit/components/typing/fieldLook'
import { SmallKeyboard } from '../../../kit/components/typing/SmallKeyboard'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import type { FocusKeys } from '../../../kit/focus/nodes'
import type { StyleRecord } from '../../../kit/focus/primitives'
import { getFocusStylesWithOverride } from '../../../kit/styles/focusStyles'
import { getGlobalStyles } from '../../../kit/styles/globalStyles'

const BAR_KEY = 'search-bar'

type Styled = { styling: HeaderDescriptor['searchbars']; value?: string }

type SearchBarProps = Styled & {
  onChangeText?: (text: string) => void
  onKeyboardFocus?: () => void
  onKeyboardBlur?: () => void
  nextFocusUp?: FocusKeys
}

export const SearchBar = memo(function SearchBar(props: SearchBarProps) {
  const { styling, value = '', onChangeText = () => {}, onKeyboardFocus, onKeyboardBlur, nextFocusUp } = props
  return (
    <SmallKeyboard
      styling={styling}
      value={value}
      onChangeText={onChangeText}
      onFocus={onKeyboardFocus}
      onKeyboardBlur={onKeyboardBlur}
      nextFocusUp={nextFocusUp}
      nextFocusLeft={isLeftNavigator() ? 'side-menu' : undefined}
      nextFocusRight={BAR_KEY}
    />
  )
})

type DisplayProps = Styled & {
  placeholder?: string
  style?: StyleRecord
  nextFocusLeft?: FocusKeys
  onPress?: () => void
}

export function SearchDisplayBar(props: DisplayProps) {
  const { styling, value, placeholder, style, nextFocusLeft = 'small-keyboard', onPress } = props
  const translate = useTranslation()
  const { getInput, getPressable } = getGlobalStyles()
  const input = getInput(styling?.components?.input?._id)
  const look = fieldLook(getFocusStylesWithOverride('Inputs'), getPressable(input.components?.button?._id), input)
  const height = typeof style?.height === 'number' ? style.height : s(35)
  const paddingHorizontal = Math.max(s(10), getRoundedContentInset(s(input.border_radius ?? 0), height))
  return (
    <FocusPressable
      {...a11yProps(['searchbar', 'display', 'button'], 'search')}
      className={look.className}
      focusOptions={{ focusKey: BAR_KEY, nextFocusLeft }}
      style={[look.style, { width: '90%', height, alignItems: 'center', gap: s(15), paddingHorizontal }, style]}
      onPress={onPress}
    >
      <Icon icon={faMagnifyingGlass} color={input.icon_color} size={s(13)} />
      <Text
        testID="page_Search_search_bar_text"
        numberOfLines={1}
        style={{
          flex: 1,
          color: value ? input.text_color : input.placeholder_color,
          fontSize: getFontSize('text-base'),
          fontWeight: input.text_bold ? 'bold' : 'normal',
        }}
      >
        {value || placeholder || translate('find_movies_series_shows_and_more')}
      </Text>
    </FocusPressable>
  )
}
