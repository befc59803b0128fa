// The on-screen keyboard of a television. It also handles the keys of a physical keyboard.

import { useEffect, useRef, useState } from 'react'
import { OVERSCAN } from '../../../base/app/layout/contentInsets'
import { useMemo } from '../../../base/app/layout/layoutMemo'
import { getRealHeight, getRealWidth, s } from '../../../base/app/layout/sizes'
import { useBackHandler } from '../../../base/app/routes/backHandler'
import { captureBackspace } from '../../../base/host/input/keys'
import { useTVRemoteHandler } from '../../focus/moving/remote'
import type { FocusKeys } from '../../focus/nodes'
import { Overlay } from '../../focus/Overlay'
import { Screen } from '../../focus/Screen'
import type { KeyboardStyle } from '../../styles/globalStyles'
import { applyTypedKey } from './applyTypedKey'
import { KeyGrid } from './KeyGrid'
import { keyboardCloseListeners } from './keyboardCloseListeners'
import { FIRST_FOCUS_KEY, type KeyboardType, keyboardColumns, keyboardKeys } from './keyboardKeys'
import { useKeyboardAvoidance } from './useKeyboardAvoidance'
import { useVoiceRecognition } from './useVoiceRecognition'

type Props = {
  value?: string
  onChangeText: (text: string) => void
  /** The parent has to remove the keyboard. */
  onCloseKeyboard: (isDone: true) => void
  styling: KeyboardStyle
  type?: KeyboardType
  maxLength?: number
  /** The target of "up" from the first row. */
  focusOptions?: { nextFocusUp?: FocusKeys }
}

export function Keyboard(props: Props) {
  const { value, styling, type = 'default', maxLength, onChangeText, onCloseKeyboard, focusOptions } = props
  const [text, setText] = useState(value ?? '')
  const [lastValue, setLastValue] = useState(value)
  const [isUpperCase, setUpperCase] = useState(false)
  const [hasSpecials, setSpecials] = useState(false)
  if (lastValue !== value) {
    setLastValue(value)
    if (value !== undefined) setText(value)
  }

  const change = (changed: string) => {
    setText(changed)
    onChangeText(changed)
  }
  const voice = useVoiceRecognition({ currentValue: text, onTextReceived: change })

  const press = (key: string) => {
    if (key === 'ABC') setUpperCase(!isUpperCase)
    else if (key === '$%^') setSpecials(!hasSpecials)
    else if (key === 'mic') voice.toggleSpeechRecognition()
    else if (key === 'enter') onCloseKeyboard(true)
    else change(applyTypedKey(text, key, { isUpperCase, maxLength }))
  }
  // Enter on a physical keyboard and OK on a remote are the same key. It closes this keyboard if the key before it was
  // a character or backspace.
  const wasTyping = useRef(false)
  useTVRemoteHandler(({ eventType, eventKeyAction }) => {
    if (eventKeyAction !== 'down') return
    const isCharacter = [...eventType].length === 1
    if (eventType === 'select' && wasTyping.current) press('enter')
    else if (eventType === 'backspace') press('del')
    else if (isCharacter && (type === 'default' || /\d/.test(eventType))) press(eventType)
    wasTyping.current = isCharacter || eventType === 'backspace'
  })
  useEffect(captureBackspace, [])
  useEffect(() => () => keyboardCloseListeners.emit(), [])
  useBackHandler(() => {
    onCloseKeyboard(true)
    return true
  }, [onCloseKeyboard])

  const { speechServicesAvailable: hasVoice, isRecording } = voice
  const keys = useMemo(
    () => keyboardKeys({ type, hasSpecials, isUpperCase, hasVoice, isRecording }),
    [type, hasSpecials, isUpperCase, hasVoice, isRecording],
  )
  const keyWidth = getRealWidth() * 0.07
  const panel = useRef<HTMLDivElement>(null)
  useKeyboardAvoidance(panel)
  return (
    <Overlay onError={() => onCloseKeyboard(true)}>
      <Screen
        ref={panel}
        testID="keyboard_view_container"
        focusOptions={{
          selfScreenStateSwitchEnabled: false,
          destinations: [FIRST_FOCUS_KEY],
          nextFocusUp: focusOptions?.nextFocusUp,
          trapFocusLeft: true,
          trapFocusRight: true,
          trapFocusDown: true,
        }}
        style={{
          position: 'absolute',
          left: 0,
          right: 0,
          bottom: 0,
          height: getRealHeight() / 2.5,
          paddingTop: s(14),
          paddingBottom: s(OVERSCAN.vertical),
          paddingHorizontal: (getRealWidth() - keyWidth * keyboardColumns(type)) / 2,
          backgroundColor: styling.background_color,
        }}
      >
        <KeyGrid
          keys={keys}
          columns={keyboardColumns(type)}
          gap={s(4)}
          textSize="text-lg"
          buttonId={styling.components?.button?._id}
          onKey={press}
        />
      </Screen>
    </Overlay>
  )
}
