// A single text field with its own on-screen keyboard for televisions.
import { type ComponentProps, useState } from 'react'
import { setFocus } from '../../focus/focus'
import type { KeyboardStyle } from '../../styles/globalStyles'
import { Input } from './Input'
import { Keyboard } from './Keyboard'

type Props = Omit<ComponentProps<typeof Input>, 'showKeyboard' | 'onFocus' | 'focusOptions'> & {
  focusKey: string
  hasPreferredFocus?: boolean
  keyboard: KeyboardStyle
}

export function InputWithKeyboard({ focusKey, hasPreferredFocus, keyboard, ...input }: Props) {
  const [isTyping, setTyping] = useState(false)
  return (
    <>
      <Input
        {...input}
        focusOptions={{ focusKey, hasPreferredFocus }}
        showKeyboard={() => setTyping(true)}
        // Closes the keyboard when the focus returns from it to the field.
        onFocus={() => setTyping(false)}
      />
      {isTyping && (
        <Keyboard
          value={input.value}
          maxLength={input.maxLength}
          styling={keyboard}
          focusOptions={{ nextFocusUp: focusKey }}
          onChangeText={input.onChangeText}
          onCloseKeyboard={() => {
            setTyping(false)
            setFocus(focusKey)
          }}
        />
      )}
    </>
  )
}
