// A form whose fields open an on-screen keyboard on televisions.
import { createContext, type ReactNode, useContext, useMemo, useRef, useState } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { testID } from '../../../base/app/testId'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { Input } from '../../../kit/components/typing/Input'
import { Keyboard } from '../../../kit/components/typing/Keyboard'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { getCurrentTarget, setFocus } from '../../../kit/focus/focus'
import type { Style } from '../../../kit/focus/primitives'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import { useFormWidth } from './useFormWidth'

type ComponentIds = { input?: { _id?: string }; keyboard?: { _id?: string } }
type Typing = { components?: ComponentIds; typedField?: string; setTypedField: (focusKey?: string) => void }

const TypingContext = createContext<Typing>({ setTypedField: () => {} })

/** `components`: the descriptor's styles for the fields and the keyboard. */
type FormProps = { components?: ComponentIds; style?: Style; children: ReactNode }

export function Form({ components, style, children }: FormProps) {
  const content = useRef<HTMLDivElement>(null)
  const [typedField, setTypedField] = useState<string>()
  const typing = useMemo(() => ({ components, typedField, setTypedField }), [components, typedField])
  // Closes the keyboard when the focus returns to the form.
  const onFocus = () => {
    if (content.current?.contains(getCurrentTarget()?.element ?? null)) setTypedField(undefined)
  }
  return (
    <TypingContext value={typing}>
      <FocusGroup ref={content} onFocus={onFocus} style={style}>
        {children}
      </FocusGroup>
    </TypingContext>
  )
}

type FieldProps = Pick<
  Parameters<typeof Input>[0],
  'value' | 'onChangeText' | 'icon' | 'isSecure' | 'maxLength' | 'keyboardType' | 'onSubmit'
> & {
  /** Shown in the empty field instead of the label. */
  placeholder?: string
  focusKey: string
  /** Page and field, for the test ids. */
  name: [page: string, field: string]
  /** The text key of the field's name. */
  label: string
  /** The up arrow leads from the on-screen keyboard to the element with this focus key. */
  keyboardFocusUp?: string
  hasPreferredFocus?: boolean
}

export function FormField({
  focusKey,
  name,
  label,
  placeholder,
  keyboardFocusUp,
  hasPreferredFocus,
  ...input
}: FieldProps) {
  const translate = useTranslation()
  const { getInput, getKeyboard } = useGlobalStyles()
  const { components, typedField, setTypedField } = useContext(TypingContext)
  const width = useFormWidth()
  return (
    <>
      <Input
        {...input}
        testID={testID(...name, 'input')}
        placeholder={placeholder || translate(label)}
        accessibilityLabel={translate(label)}
        styling={getInput(components?.input?._id)}
        focusOptions={{ focusKey, hasPreferredFocus: isTV() && hasPreferredFocus }}
        style={{ width, marginTop: s(10) }}
        showKeyboard={() => setTypedField(focusKey)}
      />
      {typedField === focusKey && (
        <Keyboard
          value={input.value}
          maxLength={input.maxLength}
          styling={getKeyboard(components?.keyboard?._id)}
          focusOptions={{ nextFocusUp: keyboardFocusUp }}
          onChangeText={input.onChangeText}
          onCloseKeyboard={() => {
            setTypedField(undefined)
            setFocus(focusKey)
          }}
        />
      )}
    </>
  )
}
