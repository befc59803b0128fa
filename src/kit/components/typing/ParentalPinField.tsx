// An input for a code, with a cell for each digit.
import { type ReactNode, useEffect, useRef, useState } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { testID } from '../../../base/app/testId'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { FocusGroup } from '../../focus/FocusGroup'
import { FocusPressable } from '../../focus/FocusPressable'
import { getCurrentFocus, setFocus } from '../../focus/focus'
import { useTVRemoteHandler } from '../../focus/moving/remote'
import { StyleSheet, TextInput, View } from '../../focus/primitives'
import { useGlobalStyles } from '../../styles/globalStyles'
import { parseMeasures } from '../../styles/measures'
import { Text } from '../texts/Text'
import { Keyboard } from './Keyboard'
import { applyPinBackspace, applyPinDigit, applyPinText, DEFAULT_PIN_LENGTH, normalizePin } from './pinCode'
import { type PinLook, usePinLook } from './pinLook'
import './ParentalPinField.css'

export const PIN_FOCUS_KEY = 'parental-code-group'

type Props = {
  code?: string
  /** Called with the new code. Spaces in it are empty cells. */
  onChangeCode: (code: string) => void
  onOpenKeyboard?: () => void
  /** Set while the code must stay hidden. A press then calls this instead of editing the code. */
  onPressHidden?: () => void
  /** Called on the enter key while the field has the cursor, except on televisions. */
  onSubmit?: () => void
  testIDPrefix?: string
  length?: number
  /** Hides the card around the field, and its title. */
  chromeless?: boolean
}

export function ParentalPinField(props: Props) {
  const { onChangeCode, onOpenKeyboard, onPressHidden, testIDPrefix = 'profile', length = DEFAULT_PIN_LENGTH } = props
  const code = onPressHidden ? '' : (props.code ?? '')
  const translate = useTranslation()
  const keyboardId = useAppStore(state => state.application.authentication?.services?.components?.keyboard?._id)
  const { getKeyboard } = useGlobalStyles()
  const [activeCell, setActiveCell] = useState(0)
  const [isTyping, setTyping] = useState(false)
  const look = usePinLook()
  const editor = useRef<HTMLInputElement & HTMLTextAreaElement>(null)
  const cells = normalizePin(code, length)
  const digits = cells.replaceAll(' ', '')

  // The keyboard emits its whole text. Its length tells whether a digit was added or deleted.
  const lastLength = useRef(0)
  useEffect(() => {
    if (digits === '' && lastLength.current > 0) setActiveCell(0)
    lastLength.current = digits.length
  }, [digits])
  const onKeyboardText = (text: string) => {
    const lengthChange = text.length - lastLength.current
    lastLength.current = text.length
    if (lengthChange === 0) return
    const next =
      lengthChange > 0
        ? applyPinDigit(code, activeCell, text.slice(-1), length)
        : text === ''
          ? { code: '', nextIndex: 0 }
          : applyPinBackspace(code, activeCell, length)
    onChangeCode(next.code)
    setActiveCell(next.nextIndex)
  }

  useTVRemoteHandler(({ eventType, eventKeyAction }) => {
    if (!isTV() || eventKeyAction !== 'down' || isTyping || getCurrentFocus() !== PIN_FOCUS_KEY) return
    if (eventType === 'left') setActiveCell(Math.max(0, activeCell - 1))
    if (eventType === 'right') setActiveCell(Math.min(length - 1, activeCell + 1))
  })

  const open = () => {
    if (onPressHidden) return onPressHidden()
    if (isTV()) setTyping(true)
    else editor.current?.focus()
    onOpenKeyboard?.()
  }
  const shownCell = isTV() ? activeCell : Math.min(digits.length, length - 1)
  const idOf = (part: string, index?: number) =>
    testID(testIDPrefix, 'parental_code', part, ...(index === undefined ? [] : [index]))

  const row = (
    <FocusGroup trapFocusLeft trapFocusRight style={{ alignSelf: 'center', maxWidth: '100%' }}>
      <FocusPressable
        // Otherwise, this element contains an input, which a button must not contain.
        role={isTV() || onPressHidden ? 'button' : 'group'}
        testID={idOf('group')}
        accessibilityLabel={translate('parental_code')}
        focusOptions={{ focusKey: PIN_FOCUS_KEY }}
        onFocus={() => {
          // Closes the keyboard when the focus returns from it to the field.
          if (isTV()) setTyping(false)
        }}
        onPress={open}
        className={isTyping ? 'pin-typing' : undefined}
        style={{ flexDirection: 'row', gap: s(8) }}
      >
        {[...cells].map((digit, index) => (
          <Cell
            key={index}
            digit={onPressHidden ? '•' : digit}
            isActive={onPressHidden !== undefined || index === shownCell}
            look={look}
            idOf={part => idOf(part, index)}
          />
        ))}
        {!isTV() && !onPressHidden && (
          <TextInput
            ref={editor}
            className="pin-editor"
            testID={idOf('input')}
            aria-label={translate('parental_code')}
            value={digits}
            onChangeText={text => onChangeCode(applyPinText(digits, text.replace(/\D/g, ''), length))}
            onSubmitEditing={props.onSubmit}
            inputMode="numeric"
            autoComplete="off"
            onFocus={() => setTyping(true)}
            onBlur={() => setTyping(false)}
            style={StyleSheet.absoluteFill}
          />
        )}
      </FocusPressable>
      {isTyping && isTV() && (
        <Keyboard
          type="numeric"
          value={digits}
          styling={getKeyboard(keyboardId)}
          focusOptions={{ nextFocusUp: PIN_FOCUS_KEY }}
          onChangeText={onKeyboardText}
          onCloseKeyboard={() => {
            setTyping(false)
            setFocus(PIN_FOCUS_KEY)
          }}
        />
      )}
    </FocusGroup>
  )
  return props.chromeless ? row : <Card titleID={idOf('label')}>{row}</Card>
}

type CellProps = { digit: string; isActive: boolean; look: PinLook; idOf: (part: string) => string }

function Cell({ digit, isActive, look, idOf }: CellProps) {
  return (
    <View testID={idOf('box')} className={isActive ? 'pin-cell-active' : undefined} style={[cell, look.box]}>
      <Text testID={idOf('digit')} style={look.text}>
        {digit === ' ' ? '_' : digit}
      </Text>
    </View>
  )
}

const cell = { flexShrink: 1, alignItems: 'center', justifyContent: 'center' } as const

function Card({ titleID, children }: { titleID: string; children: ReactNode }) {
  const translate = useTranslation()
  const { background_color2, font_color, border_radius } = parseMeasures(
    useAppStore(({ application }) => application.theme?.settings) ?? {},
  )
  return (
    <View
      style={{ gap: s(10), padding: s(12), backgroundColor: background_color2, borderRadius: s(border_radius ?? 12) }}
    >
      <Text testID={titleID} style={{ color: font_color, fontSize: getFontSize('text-base') }}>
        {translate('parental_code')}
      </Text>
      {children}
    </View>
  )
}
