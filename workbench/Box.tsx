import { type FocusOptions, FocusPressable } from '../src/kit/focus/FocusPressable'
import { Text } from '../src/kit/focus/primitives'

type Props = Omit<FocusOptions, 'animator'> & {
  focusKey: string
  /** Text on the box. The focus key by default. */
  name?: string
  width?: number
  height?: number
  focusable?: boolean
  onPress?: () => void
}

/** A focusable element without any theme. */
export const Box = ({ name, width, height, focusable, onPress, ...focusOptions }: Props) => (
  <FocusPressable
    focusOptions={{ animator, ...focusOptions }}
    focusable={focusable}
    onPress={onPress}
    style={{ padding: 20, width, height, minWidth: 120, backgroundColor: '#28323f', borderRadius: 8 }}
  >
    <Text style={{ color: '#fff', fontSize: 24, textAlign: 'center' }}>{name ?? focusOptions.focusKey}</Text>
  </FocusPressable>
)

const animator = [
  { type: 'scale', scale: 1.08 },
  { type: 'border', borderWidth: 3, borderColor: '#ffb454' },
]
