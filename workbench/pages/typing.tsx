/*
 * Shows text fields that open a keyboard beneath them, next to a small keyboard that is always
 * visible. Each field owns its text and whether its keyboard is open, and hands the same text and
 * setter to both the input and the keyboard. The small keyboard edits a separate query, shown
 * above it.
 */
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass'
import { faShieldHalved } from '@fortawesome/free-solid-svg-icons/faShieldHalved'
import { faUser } from '@fortawesome/free-solid-svg-icons/faUser'
import { type ComponentProps, useState } from 'react'
import { s } from '../../src/base/app/layout/sizes'
import { ScreenWrapper } from '../../src/kit/components/ScreenWrapper'
import { Text } from '../../src/kit/components/texts/Text'
import { Input } from '../../src/kit/components/typing/Input'
import { Keyboard } from '../../src/kit/components/typing/Keyboard'
import { SmallKeyboard } from '../../src/kit/components/typing/SmallKeyboard'
import { View } from '../../src/kit/focus/primitives'
import { useGlobalStyles } from '../../src/kit/styles/globalStyles'

/**
 * Input props are all optional because the field supplies the value, handlers and default styling
 * itself. The name is required, as it becomes the focus key.
 */
type FieldProps = Partial<ComponentProps<typeof Input>> &
  Pick<ComponentProps<typeof Keyboard>, 'type'> & { name: string }

/** A field with the keyboard that it opens. */
function Field({ name, type, maxLength, ...input }: FieldProps) {
  const [text, setText] = useState('')
  // Focus on the input closes the keyboard. Moving up from the keyboard targets the input's key,
  // so going back to the field also closes it.
  const [isOpen, setOpen] = useState(false)
  const { getInput, getKeyboard } = useGlobalStyles()
  // Props before the spread are defaults that a caller may replace, as the round field does with
  // its styling; those after it cannot be overridden. The length limit is taken out of the rest
  // because input and keyboard both need it, so the code field stops at four in either.
  return (
    <View style={{ width: s(300), marginBottom: s(12) }}>
      <Input
        styling={getInput('field')}
        {...input}
        maxLength={maxLength}
        value={text}
        onChangeText={setText}
        focusOptions={{ focusKey: name }}
        onFocus={() => setOpen(false)}
        showKeyboard={() => setOpen(true)}
      />
      {isOpen && (
        <Keyboard
          value={text}
          type={type}
          maxLength={maxLength}
          styling={getKeyboard('keyboard')}
          focusOptions={{ nextFocusUp: name }}
          onChangeText={setText}
          onCloseKeyboard={() => setOpen(false)}
        />
      )}
    </View>
  )
}

/** Text fields of several kinds with the keyboards that they open, and the keyboard of search pages. */
export default function Typing() {
  const [query, setQuery] = useState('')
  const { getInput } = useGlobalStyles()
  // The query's fixed height keeps the keyboard in place while the text is empty. Moving left from
  // that keyboard names the first field's focus key, so rename the two together.
  return (
    <ScreenWrapper style={{ flex: 1, flexDirection: 'row', padding: s(30), gap: s(60) }}>
      <View>
        <Field name="userid" placeholder="User name" icon={faUser} hasTVPreferredFocus />
        <Field name="pass" placeholder="Password" icon={faShieldHalved} isSecure />
        <Field name="search" placeholder="Search" icon={faMagnifyingGlass} showClearButton />
        <Field
          name="round"
          placeholder="Round, without an icon"
          isSecure
          styling={{ ...getInput('field'), border_radius: 30 }}
        />
        <Field name="code" placeholder="Four digits" type="numeric" keyboardType="numeric" maxLength={4} />
        <Field name="low" placeholder="A field at the foot of the page" style={{ marginTop: s(110) }} />
      </View>
      <View>
        <Text testID="query" style={{ color: '#ffffff', fontSize: s(14), height: s(30) }}>
          {query}
        </Text>
        <SmallKeyboard value={query} onChangeText={setQuery} styling={undefined} nextFocusLeft="userid" />
      </View>
    </ScreenWrapper>
  )
}
