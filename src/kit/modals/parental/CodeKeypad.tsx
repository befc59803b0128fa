/*
 * Draws the on-screen number pad and reports each press as a single `CodeKey`. It holds no code
 * itself: the caller applies the key to its own state. The digits 1 to 9 come from a table of
 * rows, and the last row with delete, 0 and clear is written out. All of them end in `Key`, which
 * names its focus target after the key it sends, and the explicit moves up and down rely on these
 * names.
 */
import { faDeleteLeft } from '@fortawesome/free-solid-svg-icons/faDeleteLeft'
import { faTrashCan } from '@fortawesome/free-solid-svg-icons/faTrashCan'
import type { ReactNode } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { testID } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { ButtonFrame } from '../../components/buttons/ButtonFrame'
import { buttonLook } from '../../components/buttons/buttonLook'
import { Icon } from '../../components/icons/Icon'
import { Text } from '../../components/texts/Text'
import type { ContainerProps } from '../../focus/containers'
import { FocusGroup } from '../../focus/FocusGroup'
import type { FocusOptions } from '../../focus/FocusPressable'
import { View } from '../../focus/primitives'
import type { ModalStyle } from '../../styles/globalStyles'
import type { CodeKey } from './enteredCode'

/**
 * `setPinCode` gets the pressed key, not the code that results from it.
 */
type KeypadProps = { styling: ModalStyle; setPinCode: (key: CodeKey) => void }

const DIGIT_ROWS = [
  { pins: [1, 2, 3], id: 'functions_keyboard_view_container' },
  { pins: [4, 5, 6], id: 'functions_keyboard_first_row_view_container' },
  { pins: [7, 8, 9], id: 'functions_keyboard_second_row_view_container' },
]

/**
 * `focusOptions` is taken out here because it belongs to the whole group. The rest is passed on to
 * each key.
 */
export function CodeKeypad({ focusOptions, ...keypad }: KeypadProps & { focusOptions?: ContainerProps }) {
  const { color, label } = buttonLook(keypad.styling)
  const size = getFontSize('text-xl')
  return (
    <FocusGroup {...focusOptions} testID="functions_keyboard_view_container">
      {DIGIT_ROWS.map(({ pins, id }) => (
        <View key={id} testID={id} style={row}>
          {pins.map(pin => (
            <PinButton key={pin} {...keypad} pin={pin} hasPreferredFocus={pin === 1} />
          ))}
        </View>
      ))}
      <View testID="functions_keyboard_third_row_view_container" style={row}>
        <Key {...keypad} sends="back" id={testID('parental', 'keyboard', 'backspace', 'button')} nextFocusUp="pin-7">
          <View testID="functions_keyboard_back_view_container">
            <Icon icon={faDeleteLeft} color={color} size={size} />
          </View>
        </Key>
        <Key {...keypad} sends="0" id={digitID(0)} nextFocusUp="pin-8">
          <View testID="functions_keyboard_0_view_container">
            <Text testID="functions_keyboard_0_text_label" style={[label, { fontSize: size }]}>
              0
            </Text>
          </View>
        </Key>
        <Key {...keypad} sends="clear" id={testID('parental', 'keyboard', 'clear', 'button')} nextFocusUp="pin-9">
          <View testID="functions_keyboard_clear_view_container">
            <Icon icon={faTrashCan} color={color} size={size} />
          </View>
        </Key>
      </View>
    </FocusGroup>
  )
}

/**
 * The row below 7, 8 and 9 doesn't continue the count, so adding 3 would lead to keys that don't
 * exist, such as `pin-10`. The values have to match what the keys of that row send.
 */
const BELOW_LAST_DIGITS: Record<number, CodeKey> = { 7: 'back', 8: '0', 9: 'clear' }

/**
 * A row holds three digits, so the key above is 3 less and the one below 3 more: 5 leads up to
 * `pin-2` and down to `pin-8`, and 8 leads down to `pin-0`. The digits 1 to 3 name no target above
 * them.
 */
function PinButton({ pin, ...key }: KeypadProps & { pin: number; hasPreferredFocus: boolean }) {
  return (
    <Key
      {...key}
      sends={`${pin}`}
      id={digitID(pin)}
      nextFocusUp={pin > 3 ? `pin-${pin - 3}` : undefined}
      nextFocusDown={`pin-${BELOW_LAST_DIGITS[pin] ?? pin + 3}`}
    >
      <View testID="functions_pin_view_container">
        <Text
          testID="functions_pin_text_label"
          style={[buttonLook(key.styling).label, { fontSize: getFontSize('text-xl') }]}
        >
          {pin}
        </Text>
      </View>
    </Key>
  )
}

/**
 * Text keys for the keys that show just an icon. A digit has no entry and is announced as itself.
 */
const LABEL_KEYS: Partial<Record<CodeKey, string>> = { back: 'accessibility_del', clear: 'accessibility_clear' }

type KeyProps = KeypadProps & FocusOptions & { sends: CodeKey; id: string; children: ReactNode }

/**
 * The remaining props are focus options. `focusKey` comes after them, so that a caller can't
 * replace the name by which the neighbouring keys find this one.
 */
function Key({ styling, setPinCode, sends, id, children, ...focusOptions }: KeyProps) {
  const labelKey = LABEL_KEYS[sends]
  return (
    <ButtonFrame
      testID={id}
      accessibilityLabel={labelKey ? getTranslation(labelKey) : sends}
      focusOptions={{ ...focusOptions, focusKey: `pin-${sends}` }}
      onPress={() => setPinCode(sends)}
      style={[buttonLook(styling).box, { width: s(40), height: s(40), margin: s(5) }]}
    >
      {children}
    </ButtonFrame>
  )
}

/**
 * Gives 0, which is written out separately, the same form of ID as the digits from the table.
 */
const digitID = (digit: number) => testID('parental', 'keyboard', 'pin', 'button', digit)
const row = { flexDirection: 'row' } as const
