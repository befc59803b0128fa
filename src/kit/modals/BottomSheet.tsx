import type { ReactNode } from 'react'
import { useSafeAreaInsets } from '../../base/app/layout/insets'
import { getRealHeight } from '../../base/app/layout/sizes'
import { usePerfFlag } from '../../base/app/performance/performanceFlags'
import { View } from '../focus/primitives'
import { ModalShell } from './ModalShell'
import { useSwipeToDismiss } from './useSwipeToDismiss'
import './BottomSheet.css'

type Props = {
  onClose: () => void
  backgroundColor: string | undefined
  /** The viewer can also close the sheet with a tap beside it, or by pulling it down. */
  dismissible?: boolean
  /** The maximum height, as a fraction of `getRealHeight()`. */
  heightShare?: number
  /** The sheet has its maximum height, whatever its content. */
  hasFixedHeight?: boolean
  hasHandle?: boolean
  children: ReactNode
}

export function BottomSheet(props: Props) {
  const {
    onClose,
    backgroundColor,
    dismissible = false,
    heightShare = 0.9,
    hasFixedHeight,
    hasHandle = true,
    children,
  } = props
  const { bottom } = useSafeAreaInsets()
  const isAnimated = usePerfFlag('chromeAnimations')
  const pullDown = useSwipeToDismiss(onClose)
  return (
    <ModalShell onClose={onClose} placement="bottom" closesOnOutsidePress={dismissible}>
      <View
        testID="bottom_sheet"
        className={isAnimated ? 'bottom-sheet bottom-sheet-rises' : 'bottom-sheet'}
        style={{
          backgroundColor,
          [hasFixedHeight ? 'height' : 'maxHeight']: heightShare * getRealHeight(),
          touchAction: dismissible ? 'none' : undefined,
        }}
        {...(dismissible && pullDown)}
      >
        {hasHandle && <View className="bottom-sheet-handle" />}
        <View className="bottom-sheet-content" style={{ paddingBottom: bottom }}>
          {children}
        </View>
      </View>
    </ModalShell>
  )
}
