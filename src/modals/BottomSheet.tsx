import type { ReactNode } from 'react'
import { useSafeAreaInsets } from '../app/layout/insets'
import { getRealHeight } from '../app/layout/sizes'
import { usePerfFlag } from '../app/performance/performanceFlags'
import { View } from '../focus/primitives'
import { ModalShell } from './ModalShell'
import './BottomSheet.css'

type Props = {
  /** After the back key. A touch beside the sheet does nothing. */
  onClose: () => void
  backgroundColor: string | undefined
  children: ReactNode
}

/** A phone's dialog: it rises from the lower edge, as high as what it holds, which scrolls when the screen is full. */
export function BottomSheet({ onClose, backgroundColor, children }: Props) {
  const { bottom } = useSafeAreaInsets()
  const rises = usePerfFlag('chromeAnimations')
  return (
    <ModalShell onClose={onClose} placement="bottom" closesBeside={false}>
      <View
        testID="bottom_sheet"
        className={rises ? 'bottom-sheet bottom-sheet-rises' : 'bottom-sheet'}
        style={{ backgroundColor, maxHeight: 0.9 * getRealHeight() }}
      >
        <View className="bottom-sheet-handle" />
        <View className="bottom-sheet-content" style={{ paddingBottom: bottom }}>
          {children}
        </View>
      </View>
    </ModalShell>
  )
}
