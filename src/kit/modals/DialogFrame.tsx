/*
 * Puts the content of a dialog into a bottom sheet on phones and into a centred card elsewhere.
 * Both get their background from the same styling and pass `onClose` on, but each makes room for
 * the keyboard in its own way: the sheet through `KeyboardAvoidingView`, the card through a bottom
 * margin.
 */
import type { ReactNode } from 'react'
import { isPhone } from '../../base/app/device/platform'
import { useKeyboardHeight } from '../../base/app/layout/insets'
import { s } from '../../base/app/layout/sizes'
import { KeyboardAvoidingView } from '../components/KeyboardAvoidingView'
import { View } from '../focus/primitives'
import { BottomSheet } from './BottomSheet'
import { modalCardStyle } from './cardStyle'
import { useItemActionsModalStyling } from './itemActions/useItemActionsHost'
import { ModalShell } from './ModalShell'

type FrameProps = {
  testID: string
  onClose: () => void
  /** In design units. */
  width?: number
  children: ReactNode
}

/** The box around the `DialogStep` of a dialog. */
export function DialogFrame({ testID, onClose, width = 400, children }: FrameProps) {
  const styling = useItemActionsModalStyling()
  // Read before the phone branch returns, because hooks must run in the same order on every
  // render. The margin comes after the card style, so it wins over a bottom margin there.
  const marginBottom = useKeyboardHeight()
  if (isPhone()) {
    return (
      <BottomSheet dismissible backgroundColor={styling.background_color} onClose={onClose}>
        <KeyboardAvoidingView testID={testID}>{children}</KeyboardAvoidingView>
      </BottomSheet>
    )
  }
  return (
    <ModalShell onClose={onClose}>
      <View
        testID={testID}
        style={{
          width: s(width),
          maxWidth: '94vw',
          overflow: 'hidden',
          ...modalCardStyle(styling),
          marginBottom,
        }}
      >
        {children}
      </View>
    </ModalShell>
  )
}
