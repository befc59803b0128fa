// The field for the lock code, with a keypad beside it on a television.
import { faLock } from '@fortawesome/free-solid-svg-icons/faLock'
import { useEffect, useLayoutEffect, useState } from 'react'
import { isPhone, isPWA, isTV } from '../../app/device/platform'
import { s } from '../../app/layout/sizes'
import { getCurrentScreenNameByRef } from '../../app/routes/currentScreen'
import { useAwaitWhileOpen } from '../../app/routes/useAwaitWhileOpen'
import { useAppStore } from '../../app/stores/appStore'
import { testID } from '../../app/testId'
import { getTranslation } from '../../app/texts/texts'
import { ModalButton } from '../../components/buttons/ModalButton'
import { KeyboardAvoidingView } from '../../components/KeyboardAvoidingView'
import { LiveRegion } from '../../components/texts/LiveRegion'
import { Input } from '../../components/typing/Input'
import { FocusGroup } from '../../focus/FocusGroup'
import { setFocus } from '../../focus/focus'
import { isTypedIntoField } from '../../focus/moving/computerKeys'
import { useTVRemoteHandler } from '../../focus/moving/remote'
import { View } from '../../focus/primitives'
import { captureBackspace } from '../../host/input/keys'
import { isRightCode } from '../../profiles/service/parentalLock'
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
  const [sizes] = useState(() => parentalSizes(getCurrentScreenNameByRef()))
  const [code, setCode] = useState('')
  const [wrongTries, setWrongTries] = useState(0)
  const [refused, setRefused] = useState<string>()
  // A refused code stays to be seen, and gives way to the next digit.
  const isSpent = (entered: string) => entered.length === CODE_LENGTH && entered === refused
  const afterKeyboard = useDeviceKeyboard()

  const onKey = (key: CodeKey) => setCode(before => applyCodeKey(isSpent(before) && /\d/.test(key) ? '' : before, key))
  // A remote control may have the keypad's digits, and a keyboard goes on when the focus has left the field.
  useTVRemoteHandler(({ eventType, eventKeyAction }) => {
    if (eventKeyAction !== 'down' || document.activeElement instanceof HTMLInputElement) return
    if (/^\d$/.test(eventType) && !isTypedIntoField()) onKey(eventType as CodeKey)
    else if (eventType === 'backspace') onKey('back')
  })
  useEffect(() => (isTV() ? undefined : captureBackspace()), [])
  // The OK that follows the last digit is meant for the whole code, however that was entered.
  useLayoutEffect(() => {
    if (code.length === CODE_LENGTH) setFocus(SUBMIT_KEY)
  }, [code])

  function submit() {
    if (isRightCode(code, level, profiles)) return afterKeyboard(onApproved)
    setWrongTries(wrongTries + 1)
    setRefused(code)
  }

  const Frame = sizes.isSideways ? View : KeyboardAvoidingView
  const text = { styling, size: sizes.textSize, isSubtext: true }
  const button = { styling, style: { height: s(sizes.controlHeight), marginTop: s(10) } }
  const border = !isPhone() && {
    borderColor: styling.border_color,
    borderWidth: s(styling.border_width ?? 0),
    borderRadius: s(styling.border_radius ?? 0),
  }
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
              // A new one each time, or only the first would be read out.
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
              onChangeText={typed => setCode(applyCodeText(code, typed, isSpent(code)))}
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

// Beside the keypad's first row stands only text: left leads to this button from every row.
const SUBMIT_KEY = 'parental-submit'

const box = { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-evenly' } as const
const warning = { color: 'crimson', fontWeight: 'bold' } as const

const KEYBOARD_LEAVES_MS = 500

/** The keyboard of an installed web app shrinks the page: sizes hold still, and what comes next waits until it has gone. */
function useDeviceKeyboard(): (next: () => void) => void {
  const whileOpen = useAwaitWhileOpen()
  return next => {
    if (!isPWA()) return next()
    if (document.activeElement instanceof HTMLInputElement) document.activeElement.blur()
    void whileOpen(new Promise(resolve => setTimeout(resolve, KEYBOARD_LEAVES_MS))).then(next)
  }
}
