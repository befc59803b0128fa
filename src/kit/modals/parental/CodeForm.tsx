/*
 * Asks for the four-digit code that unlocks an age level and reports a right one through
 * `onApproved`. Digits arrive in two ways: the field reports its whole changed text, while the
 * keypad on a TV and the key handler report single keys. Both write to the same `code` state, so
 * they can be mixed. The fourth digit moves the focus to the submit button, but nothing is checked
 * until `submit` runs. A wrong code stays in `code` and is also kept in `rejectedCode`, which lets
 * the next digit start a new one.
 */
import { faLock } from '@fortawesome/free-solid-svg-icons/faLock'
import { useEffect, useLayoutEffect, useState } from 'react'
import { isPhone, isPWA, isTV } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { getCurrentScreenNameByRef } from '../../../base/app/routes/currentScreen'
import { useAwaitWhileOpen } from '../../../base/app/routes/useAwaitWhileOpen'
import { useAppStore } from '../../../base/app/stores/appStore'
import { testID } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { captureBackspace } from '../../../base/host/input/keys'
import { isRightCode } from '../../../services/profiles/parentalLock'
import { ModalButton } from '../../components/buttons/ModalButton'
import { KeyboardAvoidingView } from '../../components/KeyboardAvoidingView'
import { LiveRegion } from '../../components/texts/LiveRegion'
import { Input } from '../../components/typing/Input'
import { FocusGroup } from '../../focus/FocusGroup'
import { setFocus } from '../../focus/focus'
import { isTypedIntoField } from '../../focus/moving/computerKeys'
import { useTVRemoteHandler } from '../../focus/moving/remote'
import { View } from '../../focus/primitives'
import { useGlobalStyles } from '../../styles/globalStyles'
import { DialogTexts } from '../DialogLayer'
import { ModalText } from '../ModalText'
import { CodeKeypad } from './CodeKeypad'
import { applyCodeKey, applyCodeText, CODE_LENGTH, type CodeKey } from './enteredCode'
import type { ParentalProps } from './Parental'
import { parentalSizes } from './parentalSizes'

type Props = Pick<ParentalProps, 'level' | 'profiles' | 'translation'> & { onApproved: () => void; onClose: () => void }

export function CodeForm({ level, profiles, translation, onApproved, onClose }: Props) {
  const { getModal, getInput } = useGlobalStyles()
  const styling = getModal(useAppStore(({ application }) => application.theme?.modals?.parental))
  // Worked out once, when the form is first rendered. If `isSideways` changed while the form is
  // open, `Frame` would become another component, and React would remount the field inside it and
  // lose its focus.
  const [sizes] = useState(() => parentalSizes(getCurrentScreenNameByRef()))
  const [code, setCode] = useState('')
  const [wrongTries, setWrongTries] = useState(0)
  // Not reset while typing: after 1234 was refused, deleting the 4 and typing it again makes 1234
  // count as refused again.
  const [rejectedCode, setRejectedCode] = useState<string>()
  // A wrong code stays in the field, and the next digit replaces it.
  const isRejected = (entered: string) => entered.length === CODE_LENGTH && entered === rejectedCode
  const afterKeyboardCloses = useAfterKeyboardCloses()

  // Works from the previous state, so that two quick keys both count. With 1234 just refused, 5
  // gives 5, while `back` gives 123. With 1234 complete but not yet checked, 5 changes nothing.
  const onKey = (key: CodeKey) =>
    setCode(before => applyCodeKey(isRejected(before) && /\d/.test(key) ? '' : before, key))
  // Handles the digit keys of a remote, and those of a keyboard once the focus has left the field.
  useTVRemoteHandler(({ eventType, eventKeyAction }) => {
    // While an input element has the focus, its own `onChangeText` takes the typing. Without this
    // test, a digit could be entered twice.
    if (eventKeyAction !== 'down' || document.activeElement instanceof HTMLInputElement) return
    if (/^\d$/.test(eventType) && !isTypedIntoField()) onKey(eventType as CodeKey)
    else if (eventType === 'backspace') onKey('back')
  })
  useEffect(() => (isTV() ? undefined : captureBackspace()), [])
  // Runs when `code` changes, so refusing a code doesn't move the focus by itself. Deleting the
  // last digit and typing another one does.
  useLayoutEffect(() => {
    if (code.length === CODE_LENGTH) setFocus(SUBMIT_KEY)
  }, [code])

  // The length isn't checked here. A wrong 12 is remembered too, but `isRejected` needs four
  // digits, so a following 3 gives 123 instead of starting again.
  function submit() {
    if (isRightCode(code, level, profiles)) return afterKeyboardCloses(onApproved)
    setWrongTries(wrongTries + 1)
    setRejectedCode(code)
  }

  const Frame = sizes.isSideways ? View : KeyboardAvoidingView
  const text = { styling, size: sizes.textSize, isSubtext: true }
  const button = { styling, style: { height: s(sizes.controlHeight), marginTop: s(10) } }
  // This is `false` on a phone, and a list of styles ignores that entry.
  const border = !isPhone() && {
    borderColor: styling.border_color,
    borderWidth: s(styling.border_width ?? 0),
    borderRadius: s(styling.border_radius ?? 0),
  }
  // The live region is rendered even while it is empty, because screen readers announce changes
  // within a region that they already know. The box is a row, so on a TV the keypad stands to the
  // right of the controls, the side on which the group doesn't trap the focus.
  return (
    <Frame>
      <View
        testID="parental_view_container_2"
        style={[box, border, { width: s(sizes.width), maxWidth: '100vw', backgroundColor: styling.background_color }]}
      >
        <FocusGroup
          testID="parental_content_container"
          trapFocusDown
          trapFocusLeft
          style={{ width: s(sizes.controlWidth), maxWidth: '90%', paddingVertical: s(24) }}
        >
          <DialogTexts>
            <ModalText testID="parental_title_text" styling={styling} size={sizes.titleSize}>
              {getTranslation('parental_control')}
            </ModalText>
            <ModalText {...text} testID="parental_why_text_label" style={{ marginTop: s(4) }}>
              {getTranslation(translation)}
            </ModalText>
          </DialogTexts>
          <LiveRegion>
            {wrongTries > 0 && (
              // A new `key` for each attempt, because screen readers might otherwise read the message only once.
              <ModalText {...text} key={wrongTries} testID="parental_wrong_text_label" style={warning}>
                {getTranslation('parental_wrong')}
              </ModalText>
            )}
          </LiveRegion>
          <View testID="parental_input_view_container" style={{ marginTop: s(12) }}>
            <Input
              testID={testID('parental', 'pin', 'input')}
              accessibilityLabel={getTranslation('parental')}
              styling={getInput(styling.components?.input?._id)}
              value={code}
              onChangeText={typed => setCode(applyCodeText(code, typed, isRejected(code)))}
              onSubmit={submit}
              placeholder="123..."
              icon={faLock}
              isSecure
              keyboardType="numeric"
              height={sizes.controlHeight}
              focusOptions={{ focusKey: 'parental-input' }}
            />
          </View>
          <ModalButton
            {...button}
            testID={testID('parental', 'submit', 'button')}
            labelKey="submit"
            focusOptions={{ focusKey: SUBMIT_KEY }}
            onPress={submit}
          />
          <ModalButton
            {...button}
            testID={testID('parental', 'cancel', 'button')}
            labelKey="cancel"
            onPress={onClose}
          />
        </FocusGroup>
        {isTV() && (
          <View testID="parental_keyboard_view_container" style={{ height: s(240), justifyContent: 'center' }}>
            <CodeKeypad styling={styling} focusOptions={{ nextFocusLeft: SUBMIT_KEY }} setPinCode={onKey} />
          </View>
        )}
      </View>
    </Frame>
  )
}

/**
 * Shared by the button, the effect that focuses it after the last digit, and the keypad, whose way
 * out to the left leads to it.
 */
const SUBMIT_KEY = 'parental-submit'

const box = { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-evenly' } as const
const warning = { color: 'crimson', fontWeight: 'bold' } as const

/**
 * In milliseconds. Where `isPWA()` holds, a right code is approved this much later, while a wrong
 * one is reported at once.
 */
const KEYBOARD_CLOSE_MS = 500

/**
 * Returns a function that calls `next`. In a phone's browser it first closes the on-screen keyboard, and gives the page
 * time to return to its full size.
 */
function useAfterKeyboardCloses(): (next: () => void) => void {
  const whileOpen = useAwaitWhileOpen()
  return next => {
    if (!isPWA()) return next()
    if (document.activeElement instanceof HTMLInputElement) document.activeElement.blur()
    void whileOpen(new Promise(resolve => setTimeout(resolve, KEYBOARD_CLOSE_MS))).then(next)
  }
}
