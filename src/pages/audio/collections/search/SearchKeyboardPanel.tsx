// The on-screen keyboard that slides in from the left edge.
import { useEffect, useLayoutEffect, useRef, useState } from 'react'
import { isWebBased } from '../../../../base/app/device/platform'
import { useContentLeftOffset } from '../../../../base/app/layout/contentInsets'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { useBackHandler } from '../../../../base/app/routes/backHandler'
import { a11yProps } from '../../../../base/app/testId'
import { getTranslation } from '../../../../base/app/texts/texts'
import { ButtonFrame } from '../../../../kit/components/buttons/ButtonFrame'
import { buttonLook } from '../../../../kit/components/buttons/buttonLook'
import { Text } from '../../../../kit/components/texts/Text'
import { SmallKeyboard } from '../../../../kit/components/typing/SmallKeyboard'
import { setFocus } from '../../../../kit/focus/focus'
import { Overlay } from '../../../../kit/focus/Overlay'
import { StyleSheet, View } from '../../../../kit/focus/primitives'
import { Screen } from '../../../../kit/focus/Screen'
import type { DetailsStyling } from '../../../details/rows/rowProps'

type Props = {
  open: boolean
  value: string
  styling: DetailsStyling
  onChangeText: (text: string) => void
  onClose: () => void
}

const SLIDE_MS = 300
const OK_KEY = 'audio-search-ok'

export function SearchKeyboardPanel(props: Props) {
  const { open, onClose } = props
  // The panel stays mounted while it slides out.
  const [isShown, setShown] = useState(open)
  if (open && !isShown) setShown(true)
  useEffect(() => {
    if (open) return
    const timer = setTimeout(() => setShown(false), SLIDE_MS)
    return () => clearTimeout(timer)
  }, [open])
  useBackHandler(() => {
    if (open) onClose()
    return open
  }, [open, onClose])
  return isShown && <Panel {...props} />
}

function Panel({ open, value, styling, onChangeText, onClose }: Props) {
  const width = useContentLeftOffset() + s(206)
  const { box, label } = buttonLook(styling)
  const panel = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    const [outside, inside] = [{ transform: 'translateX(-100%)' }, { transform: 'none' }]
    const keyframes = open ? [outside, inside] : [inside, outside]
    panel.current?.animate(keyframes, { duration: SLIDE_MS, easing: 'ease-out', fill: 'forwards' })
    // Focuses the keyboard, which doesn't take the focus itself if the panel opens again while it is sliding out.
    if (open) setFocus('keyboard-key-a')
  }, [open])
  return (
    <Overlay onError={onClose}>
      <View
        testID="audio_search_keyboard_panel_view_container"
        pointerEvents="box-none"
        style={StyleSheet.absoluteFill}
      >
        {isWebBased() && open && (
          <View
            testID="audio_search_keyboard_outside_backdrop_button"
            style={StyleSheet.absoluteFill}
            onClick={onClose}
          />
        )}
        <View
          ref={panel}
          // A click beside the keys has to reach the backdrop, which closes the panel.
          pointerEvents={isWebBased() ? 'box-none' : undefined}
          style={{
            width,
            height: '100%',
            alignItems: 'center',
            justifyContent: 'center',
            backgroundColor: 'rgba(0,0,0,0.82)',
          }}
        >
          <Screen
            focusOptions={{
              selfScreenStateSwitchEnabled: false,
              // While it is sliding out, the panel must not get the focus back.
              screenState: open ? undefined : 'background',
              trapFocusUp: true,
              trapFocusDown: true,
              trapFocusLeft: true,
              trapFocusRight: true,
            }}
          >
            <SmallKeyboard value={value} onChangeText={onChangeText} styling={styling as never} />
            <ButtonFrame
              {...a11yProps(['audio_search', 'ok', 'button'], 'ok')}
              focusOptions={{ focusKey: OK_KEY, nextFocusUp: 'small-keyboard' }}
              onPress={onClose}
              style={[box, { width: s(192), height: s(40), marginTop: s(16), borderRadius: s(6) }]}
            >
              <Text style={[label, { fontSize: getFontSize('text-base') }]}>{getTranslation('close')}</Text>
            </ButtonFrame>
          </Screen>
        </View>
      </View>
    </Overlay>
  )
}
