import type { ReactNode } from 'react'
import { useSafeAreaInsets } from '../app/layout/insets'
import { getRealHeight } from '../app/layout/sizes'
import { usePerfFlag } from '../app/performance/performanceFlags'
import { View } from '../focus/primitives'
import { ModalShell } from './ModalShell'
import { useSwipeToDismiss } from './useSwipeToDismiss'
import './BottomSheet.css'

type Props = {
  /** After the back key. */
  onClose: () => void
  backgroundColor: string | undefined
  /** A touch beside the sheet closes it too, and so does pulling it down. */
  dismissible?: boolean
  /** The most that it takes of the screen. */
  heightShare?: number
  /** It takes that much, however little it holds. */
  isTall?: boolean
  hasHandle?: boolean
  children: ReactNode
}

/** A phone's dialog: it rises from the lower edge, as high as what it holds, which scrolls when the screen is full. */
export function BottomSheet(props: Props) {
  const { onClose, backgroundColor, dismissible = false, heightShare = 0.9, isTall, hasHandle = true, children } = props
  const { bottom } = useSafeAreaInsets()
  const rises = usePerfFlag('chromeAnimations')
  const pullDown = useSwipeToDismiss(onClose)
  return (
    <ModalShell onClose={onClose} placement="bottom" closesBeside={dismissible}>
      <View
        testID="bottom_sheet"
        className={rises ? 'bottom-sheet bottom-sheet-rises' : 'bottom-sheet'}
        style={{
          backgroundColor,
          [isTall ? 'height' : 'maxHeight']: heightShare * getRealHeight(),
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
