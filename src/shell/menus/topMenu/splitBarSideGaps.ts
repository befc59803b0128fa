import { resolveNavigatorStyleBlock } from '../../../base/app/layout/navigatorStyles'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'

const SPLIT_BAR_SIDE_GAP = 12

/** The space at the sides of the bottom pill and, on phones, of `TopMenu`. */
export function useSplitBarSideGaps(): { left: number; right: number } {
  const navigators = useAppStore(state => state.application.navigators)
  const block = resolveNavigatorStyleBlock(navigators, 'bottom')
  return { left: s(block?.margin_left ?? SPLIT_BAR_SIDE_GAP), right: s(block?.margin_right ?? SPLIT_BAR_SIDE_GAP) }
}
