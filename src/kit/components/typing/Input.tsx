// A text field. On a television it displays its text, and a press calls `showKeyboard`.
import { faEye } from '@fortawesome/free-regular-svg-icons/faEye'
import { faEyeSlash } from '@fortawesome/free-regular-svg-icons/faEyeSlash'
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { useEffect, useEffectEvent, useId, useRef, useState } from 'react'
import { isBrowser, isPhone, isTV } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { FocusGroup } from '../../focus/FocusGroup'
import type { FocusOptions } from '../../focus/FocusPressable'
import { BLOCKED_DIRECTION } from '../../focus/focusKeys'
import { isUsingTouch } from '../../focus/moving/touch'
import { type Style, TextInput } from '../../focus/primitives'
import { useFocusStyles } from '../../styles/focusStyles'
import { type InputStyle, useGlobalStyles } from '../../styles/globalStyles'
import { textStyle } from '../../styles/textStyle'
import { xmark } from '../icons/glyphs'
import { Icon } from '../icons/Icon'
import { Pressable } from '../Pressable'
import { getRoundedContentInset } from '../roundedContentInset'
import { FieldButton } from './FieldButton'
import { FieldText } from './FieldText'
import { fieldLook } from './fieldLook'
import { keyboardCloseListeners } from './keyboardCloseListeners'
import './Input.css'

type Props = {
  value: string
  onChangeText: (text: string) => void
  styling: InputStyle
  placeholder?: string
  icon?: IconDefinition
  /** The text starts hidden, and a button beside it shows and hides it. */
  isSecure?: boolean
  /** On a television: opens the on-screen keyboard. */
  showKeyboard?: () => void
  onFocus?: () => void
  /** Called on the enter key while the field has the cursor, except on televisions. */
  onSubmit?: () => void
  /** While there is text, shows a button that clears it, except on televisions: their keyboard has a key for that. */
  showClearButton?: boolean
  /** The field has the cursor as soon as it appears, except on televisions. */
  autoFocus?: boolean
  maxLength?: number
  /** The kind of keyboard that a phone or tablet opens. */
  keyboardType?: 'text' | 'numeric' | 'email' | 'tel'
  focusOptions?: FocusOptions
  hasTVPreferredFocus?: boolean
  disableFocusOnMouseOver?: boolean
  accessibilityLabel?: string
  testID?: string
  /** In design units. */
  height?: number
  style?: Style
}

export function Input(props: Props) {
  const { value, styling, placeholder, icon, isSecure = false, accessibilityLabel = placeholder ?? '' } = props
  const { focusKey: givenKey, hasPreferredFocus = props.hasTVPreferredFocus, ...nextFocus } = props.focusOptions ?? {}
  const generatedKey = useId()
  const focusKey = givenKey ?? generatedKey
  const editor = useRef<HTMLInputElement & HTMLTextAreaElement>(null)
  const [isMasked, setMasked] = useState(isSecure)
  const [hasCursor, setCursor] = useState(false)
  // Replaces React's own `autoFocus`, which would come before a dialog is part of the page.
  const takeCursor = useEffectEvent(() => {
    if (!props.autoFocus) return
    editor.current?.focus()
    editor.current?.select()
  })
  useEffect(() => takeCursor(), [])
  useEffect(() => (hasCursor && isTV() ? keyboardCloseListeners.add(() => setCursor(false)) : undefined), [hasCursor])

  const height = s(props.height ?? (isPhone() ? 45 : isBrowser() ? 33 : 40))
  const button = useGlobalStyles().getPressable(styling.components?.button?._id)
  const look = fieldLook(useFocusStyles({ elementType: 'Inputs' }), button, styling)
  const cornerInset = getRoundedContentInset(s(styling.border_radius ?? 0), height)
  const sideInset = Math.max(s(isTV() ? 15 : 10), cornerInset)
  const text = {
    color: styling.text_color,
    fontSize: getFontSize(isPhone() ? 'text-base' : 'text-sm'),
    fontWeight: styling.text_bold ? 'bold' : 'normal',
  } as const

  const isClearable = !isTV() && props.showClearButton && value !== ''
  const fieldButton = { edge: height, borderRadius: cornerInset, color: styling.icon_color }
  return (
    <FocusGroup
      {...nextFocus}
      testID="input_view_container"
      focusKey={`${focusKey}-group`}
      destinations={[focusKey]}
      className={look.className}
      style={[props.style, look.style, { height }]}
    >
      <Pressable
        outline
        // Except on televisions, this element contains an input, which a button must not contain.
        role={isTV() ? 'button' : 'group'}
        testID="input_button_action"
        // With touch, this element has a label, too, because a screen reader can reach it before the input.
        accessibilityLabel={isTV() || isUsingTouch() ? accessibilityLabel : undefined}
        disableFocusOnMouseOver={props.disableFocusOnMouseOver}
        // While there is text to move the cursor in, left and right don't move the focus.
        focusOptions={{ focusKey, hasPreferredFocus, ...(hasCursor && value && !isTV() && cursorKeys) }}
        onFocus={props.onFocus}
        onPress={() => {
          if (!isTV()) return editor.current?.focus()
          setCursor(Boolean(props.showKeyboard))
          props.showKeyboard?.()
        }}
        style={{
          flex: 1,
          flexDirection: 'row',
          alignItems: 'center',
          gap: sideInset,
          paddingLeft: sideInset,
          paddingRight: isSecure || isClearable ? 0 : sideInset,
          cursor: isTV() ? undefined : 'text',
        }}
      >
        {icon && <Icon icon={icon} color={styling.icon_color} size={getFontSize('text-lg')} />}
        {isTV() ? (
          <FieldText
            text={isMasked ? '*'.repeat(value.length) : value}
            placeholder={placeholder}
            placeholderColor={styling.placeholder_color}
            hasCursor={hasCursor}
            style={text}
          />
        ) : (
          <TextInput
            ref={editor}
            testID={props.testID}
            aria-label={accessibilityLabel}
            value={value}
            onChangeText={props.onChangeText}
            onSubmitEditing={props.onSubmit}
            placeholder={placeholder}
            placeholderTextColor={`var(--content-color, ${styling.placeholder_color})`}
            secureTextEntry={isMasked}
            maxLength={props.maxLength}
            inputMode={props.keyboardType ?? 'text'}
            autoCapitalize="none"
            // Chrome, Firefox and Safari ignore "off" in a field with hidden text, and would offer the account's
            // password for a code.
            autoComplete={isSecure && props.keyboardType === 'numeric' ? 'one-time-code' : 'off'}
            autoCorrect="off"
            spellCheck={false}
            onFocus={() => setCursor(true)}
            onBlur={() => setCursor(false)}
            style={[textStyle(text), { flex: 1, minWidth: 0, height: '100%' }]}
          />
        )}
      </Pressable>
      {isClearable && (
        <FieldButton
          {...fieldButton}
          testID="input_clear_button_action"
          accessibilityLabel={getTranslation('accessibility_clear')}
          icon={xmark}
          size={getFontSize('text-lg')}
          onPress={() => {
            props.onChangeText('')
            editor.current?.focus()
          }}
        />
      )}
      {isSecure && (
        <FieldButton
          {...fieldButton}
          testID="input_secure_button_action"
          focusKey={`${focusKey}-eye`}
          accessibilityLabel={getTranslation('accessibility_toggle_secure_text_entry')}
          icon={isMasked ? faEyeSlash : faEye}
          size={s(14)}
          onPress={() => setMasked(!isMasked)}
        />
      )}
    </FocusGroup>
  )
}

const cursorKeys = { nextFocusLeft: BLOCKED_DIRECTION, nextFocusRight: BLOCKED_DIRECTION }
