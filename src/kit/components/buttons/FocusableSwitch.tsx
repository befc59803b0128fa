/*
 * Draws an on/off switch as a pressable track with a sliding knob. It holds no state: a press only
 * calls `onValueChange`, and the knob and the track colour follow `value` on the next render. All
 * dimensions derive from the knob size, the track width and the inset.
 */
import type { CSSProperties } from 'react'
import { isPhone } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { testID } from '../../../base/app/testId'
import { View } from '../../focus/primitives'
import { useFocusStyles } from '../../styles/focusStyles'
import type { SwitchStyle } from '../../styles/globalStyles'
import { Pressable, type PressableProps } from '../Pressable'
import './FocusableSwitch.css'

type Props = Pick<PressableProps, 'focusOptions' | 'accessibilityLabel' | 'disabled'> & {
  value: boolean
  /** Called on a press; the caller has to change `value`. */
  onValueChange: () => void
  styling: SwitchStyle
  testIDParts?: readonly string[]
}

export function FocusableSwitch(props: Props) {
  const { value, onValueChange, styling, testIDParts = ['switch', 'button'], ...rest } = props
  const { focus } = useFocusStyles({ elementType: 'Buttons' })
  // In design units, phones get the larger switch. With the inset on both sides, the track is 28
  // high there and 22 elsewhere.
  const [knob, width] = isPhone() ? [20, 46] : [14, 36]
  const inset = 4
  // When on, the knob moves by the track width less its own width and both insets: 46 - 20 - 8 =
  // 18 on phones and 36 - 14 - 8 = 14 elsewhere. A new size has to keep this positive.
  return (
    <Pressable
      {...rest}
      testID={testID(...testIDParts)}
      role="switch"
      aria-checked={value}
      onPress={onValueChange}
      className="switch"
      style={{
        width: s(width),
        height: s(knob + 2 * inset),
        padding: s(inset),
        borderRadius: s(knob + 2 * inset) / 2,
        backgroundColor: value ? styling.selected_color : styling.background_color,
        // Separates the focus ring from the track, which may have the same colour.
        outlineOffset: s(2),
        ...({ '--switch-ring': `${s(2)}px solid ${focus.backgroundColor ?? 'white'}` } as CSSProperties),
      }}
    >
      <View
        className="switch-knob"
        style={{
          width: s(knob),
          height: s(knob),
          borderRadius: s(knob) / 2,
          backgroundColor: styling.toggle_color,
          transform: [{ translateX: value ? s(width - knob - 2 * inset) : 0 }],
        }}
      />
    </Pressable>
  )
}
