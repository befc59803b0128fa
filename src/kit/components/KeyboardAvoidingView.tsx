import { useKeyboardHeight } from '../../base/app/layout/insets'
import { View, type ViewProps } from '../focus/primitives'

/** Keeps its content above the on-screen keyboard of a phone or tablet. */
export function KeyboardAvoidingView({ style, ...view }: ViewProps) {
  const paddingBottom = useKeyboardHeight()
  return <View {...view} style={paddingBottom > 0 ? [style, { paddingBottom }] : style} />
}
