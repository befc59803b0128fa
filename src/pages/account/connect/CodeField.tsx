import { useRef, useState } from 'react'
import { getRealWidth, s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { getTranslation } from '../../../base/app/texts/texts'
import { Text } from '../../../kit/components/texts/Text'
import { applyPinText } from '../../../kit/components/typing/pinCode'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { setFocus } from '../../../kit/focus/focus'
import { TextInput, View } from '../../../kit/focus/primitives'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import './CodeField.css'

const CODE_LENGTH = 6
const FOCUS_KEY = 'code-input'

const toCodeCharacters = (text: string) => text.replace(/[^\p{L}\p{N}]/gu, '').toUpperCase()

type Props = { value: string; onChangeText: (code: string) => void; onFull: () => void; onSubmit: () => void }

/** The field for a television's pairing code, with a cell for each character. */
export function CodeField({ value, onChangeText, onFull, onSubmit }: Props) {
  const input = useAppStore(state => state.application.authentication?.connect?.components?.input?._id)
  const styling = useGlobalStyles().getInput(input)
  const accent = useFocusStyles({ elementType: 'Buttons' }).focus.backgroundColor
  const field = useRef<HTMLInputElement & HTMLTextAreaElement>(null)
  const [isTyping, setTyping] = useState(false)
  // The cells must fit side by side on a phone.
  const edge = Math.min(s(100), getRealWidth() * 0.11)
  const currentIndex = Math.min(value.length, CODE_LENGTH - 1)
  return (
    <FocusPressable
      testID="my-code-input-cells"
      // A group, not a button: the control is the text field inside.
      role="group"
      accessibilityLabel={getTranslation('enter_code')}
      focusOptions={{ focusKey: FOCUS_KEY, hasPreferredFocus: true }}
      onFocus={() => field.current?.focus()}
      onPress={() => field.current?.focus()}
      style={{ position: 'relative', flexDirection: 'row', gap: edge * 0.12 }}
    >
      {Array.from({ length: CODE_LENGTH }, (_, index) => {
        const isCurrent = isTyping && index === currentIndex
        return (
          <View
            key={index}
            testID={`code_cell_${index}`}
            style={{
              width: edge,
              height: edge,
              alignItems: 'center',
              justifyContent: 'center',
              borderRadius: s(styling.border_radius ?? 0),
              borderWidth: Math.max(s(styling.border_width ?? 0), 2),
              borderColor: isCurrent ? accent || '#ffffff' : styling.border_color,
              backgroundColor: styling.background_color,
            }}
          >
            <Text
              className={isCurrent && !value[index] ? 'code-cursor' : undefined}
              style={{ color: styling.text_color, fontSize: edge * 0.5, fontWeight: 'bold' }}
            >
              {value[index] ?? ''}
            </Text>
          </View>
        )
      })}
      <TextInput
        ref={field}
        testID="my-code-input"
        aria-label={getTranslation('enter_code')}
        className="code-input"
        value={value}
        onChangeText={text => {
          const code = applyPinText(value, toCodeCharacters(text), CODE_LENGTH)
          onChangeText(code)
          if (code.length < CODE_LENGTH || code === value) return
          // Closes a phone's keyboard.
          field.current?.blur()
          onFull()
        }}
        onSubmitEditing={onSubmit}
        autoCapitalize="characters"
        autoComplete="one-time-code"
        autoCorrect="off"
        spellCheck={false}
        onFocus={() => {
          setTyping(true)
          setFocus(FOCUS_KEY)
          field.current?.setSelectionRange(value.length, value.length)
        }}
        onBlur={() => setTyping(false)}
      />
    </FocusPressable>
  )
}
