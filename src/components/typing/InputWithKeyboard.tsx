// A text field that stands by itself, and the on-screen keyboard with which a television writes into it. Fields that
// share one keyboard stand in a form (src/account/form).
import { type ComponentProps, useState } from 'react'
import { getCurrentFocus, setFocus } from '../../focus/focus'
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
        // A pointer focuses and presses at once, and the news of the focus comes when the keyboard has it already.
        onFocus={() => getCurrentFocus() === focusKey && setTyping(false)}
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
