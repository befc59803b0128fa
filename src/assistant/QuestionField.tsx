/*
 * Joins the field for a question with an on-screen keyboard. The parent owns the text, and only
 * whether the keyboard is open is kept here. The field asks for the keyboard through
 * `showKeyboard`, both report changes through the same `onChangeText`, and the keyboard goes away
 * once the field has the focus again.
 */
import { useState } from 'react'
import { useAppStore } from '../app/stores/appStore'
import { useTranslation } from '../app/texts/useTranslation'
import { Input } from '../components/typing/Input'
import { Keyboard } from '../components/typing/Keyboard'
import { setFocus } from '../focus/focus'
import { useGlobalStyles } from '../styles/globalStyles'
import type { PanelLook } from './panelLook'

const FIELD = 'assistant-question'

type Props = { value: string; look: PanelLook; onChangeText: (text: string) => void; onSubmit: () => void }

export function QuestionField({ value, look, onChangeText, onSubmit }: Props) {
  const translate = useTranslation()
  const [isTyping, setTyping] = useState(false)
  const { getInput, getKeyboard } = useGlobalStyles()
  const components = useAppStore(({ application }) => application.authentication?.login?.components)
  // Later keys win: the field takes its styling from the input of the login page, but these
  // colours from the panel, to fit light and dark.
  const styling = {
    ...getInput(components?.input?._id),
    background_color: look.raised,
    border_color: look.line,
    text_color: look.text,
    placeholder_color: look.quiet,
  }
  return (
    <>
      <Input
        testID="assistant_input"
        value={value}
        styling={styling}
        placeholder={translate('assistant_ask')}
        height={40}
        style={{ flex: 1, minWidth: 0 }}
        focusOptions={{ focusKey: FIELD, hasPreferredFocus: true }}
        showKeyboard={() => setTyping(true)}
        onFocus={() => setTyping(false)}
        onChangeText={onChangeText}
        onSubmit={onSubmit}
      />
      {isTyping && (
        <Keyboard
          value={value}
          styling={getKeyboard(components?.keyboard?._id)}
          focusOptions={{ nextFocusUp: FIELD }}
          onChangeText={onChangeText}
          onCloseKeyboard={() => {
            setTyping(false)
            // The focused key disappears with the keyboard, so the focus has to be given back to
            // the field.
            setFocus(FIELD)
          }}
        />
      )}
    </>
  )
}
