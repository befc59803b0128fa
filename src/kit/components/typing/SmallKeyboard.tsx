// The compact on-screen keyboard for searches.
import { useEffect, useLayoutEffect, useRef, useState } from 'react'
import { useMemo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useAppStore } from '../../../base/app/stores/appStore'
import type { AppDescriptor } from '../../../base/schemas/descriptor'
import type { HeaderDescriptor } from '../../../base/schemas/descriptor/header'
import { FocusGroup } from '../../focus/FocusGroup'
import { setFocus } from '../../focus/focus'
import type { FocusKeys } from '../../focus/nodes'
import { View } from '../../focus/primitives'
import { useGlobalStyles } from '../../styles/globalStyles'
import { applyTypedKey, SPACE_KEY } from './applyTypedKey'
import { KeyGrid } from './KeyGrid'
import { KEYBOARD_MODES, type KeyboardMode, SMALL_KEYBOARD_COLUMNS, smallKeyboardKeys } from './smallKeyboardKeys'
import { useVoiceRecognition } from './useVoiceRecognition'

type Props = {
  value: string
  onChangeText: (text: string) => void
  styling: HeaderDescriptor['searchbars']
  onFocus?: () => void
  /** Called when the focus has left the keyboard and hasn't returned within `BLUR_MS`. */
  onKeyboardBlur?: () => void
  nextFocusUp?: FocusKeys
  nextFocusLeft?: FocusKeys
  nextFocusRight?: FocusKeys
}

const BLUR_MS = 100

export function SmallKeyboard({ value, onChangeText, styling, onFocus, onKeyboardBlur, ...nextFocus }: Props) {
  const [mode, setMode] = useState<KeyboardMode>('abc')
  const { speechServicesAvailable, isRecording, toggleSpeechRecognition } = useVoiceRecognition({
    currentValue: value,
    onTextReceived: onChangeText,
  })

  const press = (name: string) => {
    if (isMode(name)) setMode(name)
    else if (name === 'mic') toggleSpeechRecognition()
    else if (value || name !== SPACE_KEY) onChangeText(applyTypedKey(value, name, { isUpperCase: mode === 'ABC' }))
  }

  useLayoutEffect(() => setFocus('keyboard-key-a'), [])
  const blurTimer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(blurTimer.current), [])

  const { getKeyboard } = useGlobalStyles()
  const ownId = styling?.components?.keyboard?._id
  const searchId = useAppStore(({ application }) => keyboardOfSearch(application))
  const keyboard = getKeyboard(ownId ?? searchId)
  const keys = useMemo(
    () => smallKeyboardKeys(mode, speechServicesAvailable, isRecording),
    [mode, speechServicesAvailable, isRecording],
  )
  return (
    <FocusGroup
      {...nextFocus}
      focusKey="small-keyboard"
      onFocus={() => {
        clearTimeout(blurTimer.current)
        onFocus?.()
      }}
      onBlur={() => {
        blurTimer.current = setTimeout(() => onKeyboardBlur?.(), BLUR_MS)
      }}
      style={{ width: s(192), height: s(300) }}
    >
      <View style={{ height: s(256) }}>
        <KeyGrid
          keys={keys}
          columns={SMALL_KEYBOARD_COLUMNS}
          gap={s(2)}
          textSize="text-base"
          buttonId={(ownId ?? searchId) ? keyboard.components?.button?._id : styling?.components?.button?._id}
          background={keyboard.background_color}
          onKey={press}
        />
      </View>
    </FocusGroup>
  )
}

const isMode = (name: string): name is KeyboardMode => (KEYBOARD_MODES as readonly string[]).includes(name)

const keyboardOfSearch = ({ screens }: AppDescriptor) =>
  screens?.find(({ type }) => type === ScreenNames.Search)?.header?.find(({ searchbars }) => searchbars)?.searchbars
    ?.components?.keyboard?._id
