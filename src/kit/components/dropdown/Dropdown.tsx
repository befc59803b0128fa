import { faChevronDown } from '@fortawesome/free-solid-svg-icons/faChevronDown'
import { useEffect, useId, useRef, useState } from 'react'
import { isAndroid, isBrowser, isPhone } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { uiStore } from '../../../base/app/stores/uiStore'
import type { FocusOptions } from '../../focus/FocusPressable'
import { setFocus } from '../../focus/focus'
import { View } from '../../focus/primitives'
import type { ButtonKey } from '../../styles/elementStyles'
import { useFocusStyles } from '../../styles/focusStyles'
import { type DropdownStyle, useGlobalStyles } from '../../styles/globalStyles'
import type { ButtonStyling } from '../buttons/buttonLook'
import { Pressable } from '../Pressable'
import { getRoundedContentInset } from '../roundedContentInset'
import { choicesOf, chosenLabel, type DropdownData } from './choices'
import { DropdownMenu } from './DropdownMenu'
import { IconLabel } from './IconLabel'
import { resolveDropdownContainerStyle, resolveDropdownTextStyle } from './styles'

type DropdownProps = DropdownData & {
  styling: DropdownStyle
  width: number
  menuWidth?: number
  /** The greatest height of the menu. */
  height?: number
  toggleHeight?: number
  focusOptions?: FocusOptions
  /** For the type "Menu": the screen whose rules decide how the entries are labelled. */
  screen?: string
  showCategoryCounters?: boolean
  disabled?: boolean
  /** The button component that defines how the closed dropdown looks. */
  buttonKey?: ButtonKey
  arrowMarginLeft?: number
}

export function Dropdown(props: DropdownProps) {
  const { styling, width, focusOptions } = props
  const { toggleHeight = isPhone() ? s(46) : isBrowser() ? s(33) : s(40) } = props
  const [isOpen, setOpen] = useState(false)
  const toggle = useRef<HTMLDivElement>(null)
  const generatedKey = useId()
  const focusKey = focusOptions?.focusKey ?? generatedKey
  const currentScreen = useCurrentScreenName()
  const labels = { screen: props.screen ?? currentScreen, showCounters: props.showCategoryCounters }
  const label = chosenLabel(props, labels)

  const setMenuOpen = (open: boolean) => {
    if (open && props.dataIn.length === 0) return
    setOpen(open)
    if (!open) setFocus(focusKey)
  }
  const close = () => setMenuOpen(false)

  // In the Android application, a touch on the menu must not scroll the grid below it.
  const preventsPageScroll = isOpen && isAndroid()
  useEffect(() => {
    if (!preventsPageScroll) return
    uiStore.setState({ disableScroll: true })
    return () => uiStore.setState({ disableScroll: false })
  }, [preventsPageScroll])

  const { getPressable, getPressableText } = useGlobalStyles()
  const animatorOptions = useFocusStyles({ elementType: 'Buttons' })
  const buttons: ButtonStyling['components'] = styling.components
  const buttonId = (buttons?.[props.buttonKey ?? 'button'] ?? buttons?.button)?._id
  const button = getPressable(buttonId)
  const buttonText = getPressableText(buttonId)
  const box = resolveDropdownContainerStyle(styling, button)
  return (
    <View testID="dropdown_view_container">
      <Pressable
        ref={toggle}
        testID="dropdown_toggle_button"
        accessibilityLabel={label}
        animatorOptions={animatorOptions}
        focusOptions={{ ...focusOptions, focusKey }}
        disabled={props.disabled}
        onPress={() => setMenuOpen(!isOpen)}
        style={{ ...button, width, height: toggleHeight }}
      >
        <IconLabel
          testID="dropdown_inner_view_container"
          iconTestID="dropdown_chevron_view_container"
          labelTestID="dropdown_text_label"
          icon={faChevronDown}
          iconSize="text-lg"
          indent={props.arrowMarginLeft}
          color={buttonText.color ?? '#ffffff'}
        >
          {label}
        </IconLabel>
      </Pressable>
      {isOpen && toggle.current && (
        <DropdownMenu
          choices={choicesOf(props, labels)}
          focusKey={focusKey}
          box={box}
          text={resolveDropdownTextStyle(styling, buttonText)}
          onClose={close}
          onChoose={choice => {
            close()
            choice.choose()
          }}
          toggle={toggle.current}
          width={props.menuWidth ?? width}
          height={props.height ?? Number.POSITIVE_INFINITY}
          borderRadius={getRoundedContentInset(box.borderRadius, toggleHeight)}
        />
      )}
    </View>
  )
}
