// Fields and buttons that belong together. On a television one keyboard writes into them, and goes when the viewer moves
// back to the form.
import { createContext, type ReactNode, useContext, useMemo, useRef, useState } from 'react'
import { isTV } from '../../app/device/platform'
import { s } from '../../app/layout/sizes'
import { testID } from '../../app/testId'
import { useTranslation } from '../../app/texts/useTranslation'
import { Input } from '../../components/typing/Input'
import { Keyboard } from '../../components/typing/Keyboard'
import { FocusGroup } from '../../focus/FocusGroup'
import { getCurrentTarget, setFocus } from '../../focus/focus'
import type { Style } from '../../focus/primitives'
import { useGlobalStyles } from '../../styles/globalStyles'
import { useFormWidth } from './useFormWidth'

type ComponentIds = { input?: { _id?: string }; keyboard?: { _id?: string } }
type Typing = { components?: ComponentIds; typedField?: string; type: (focusKey?: string) => void }

const TypingContext = createContext<Typing>({ type: () => {} })

/** `components`: the descriptor's looks of its fields and their keyboard. */
type FormProps = { components?: ComponentIds; style?: Style; children: ReactNode }

export function Form({ components, style, children }: FormProps) {
  const content = useRef<HTMLDivElement>(null)
  const [typedField, type] = useState<string>()
  const typing = useMemo(() => ({ components, typedField, type }), [components, typedField])
  // A pointer focuses and presses at once, and the news of the focus comes when the keyboard has it already.
  const onFocus = () => {
    if (content.current?.contains(getCurrentTarget()?.element ?? null)) type(undefined)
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
  /** Stands in the empty field in place of the label. */
  placeholder?: string
  focusKey: string
  /** Page and field, as tests name it. */
  name: [page: string, field: string]
  /** The key of its name. */
  label: string
  /** Where up leads from the keyboard; without it, to what lies there. */
  next?: string
  hasPreferredFocus?: boolean
}

export function FormField({ focusKey, name, label, placeholder, next, hasPreferredFocus, ...input }: FieldProps) {
  const translate = useTranslation()
  const { getInput, getKeyboard } = useGlobalStyles()
  const { components, typedField, type } = useContext(TypingContext)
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
        showKeyboard={() => type(focusKey)}
      />
      {typedField === focusKey && (
        <Keyboard
          value={input.value}
          maxLength={input.maxLength}
          styling={getKeyboard(components?.keyboard?._id)}
          focusOptions={{ nextFocusUp: next }}
          onChangeText={input.onChangeText}
          onCloseKeyboard={() => {
            type(undefined)
            setFocus(focusKey)
          }}
        />
      )}
    </>
  )
}
