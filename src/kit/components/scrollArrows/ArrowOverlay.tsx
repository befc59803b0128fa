// Two buttons that scroll sideways. They are visible while the mouse is over an ancestor with the class
// "rail-hover-wrapper".
import { faChevronLeft } from '@fortawesome/free-solid-svg-icons/faChevronLeft'
import { faChevronRight } from '@fortawesome/free-solid-svg-icons/faChevronRight'
import type { RefObject } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { a11yProps } from '../../../base/app/testId'
import type { ListHandle } from '../../focus/lists/ItemSizeEvaluator'
import { View } from '../../focus/primitives'
import { getFocusStylesWithOverride } from '../../styles/focusStyles'
import { buttonLookById } from '../buttons/buttonLook'
import { useSignInButtonStyleId } from '../buttons/FormButton'
import { Icon } from '../icons/Icon'
import { Pressable } from '../Pressable'
import { type Alignment, computeScrollTarget } from './scrollTarget'
import './ArrowOverlay.css'

export type ArrowProps = {
  /** By default, the height of the parent. */
  height?: number
  topOffset?: number
  /** In design units. */
  extraLeftMargin?: number
  extraRightMargin?: number
  alignment?: Alignment
  /** For the alignment "center": the list's padding before its first tile. */
  paddingStart?: number
  listRef?: RefObject<ListHandle | null>
  /** Used if there is no `listRef`. */
  scrollLeft?: () => void
  scrollRight?: () => void
}

const MARGIN = 10

export function ArrowOverlay(props: ArrowProps) {
  const { height = '100%', topOffset = 0, extraLeftMargin = 0, extraRightMargin = 0, listRef } = props
  const left = listRef ? () => turnPage(-1, props) : props.scrollLeft
  const right = listRef ? () => turnPage(1, props) : props.scrollRight
  return (
    // Hidden from screen readers, which go through the list itself.
    <View
      aria-hidden
      testID="rail_scroll_arrows_overlay"
      className="scroll-arrow-overlay"
      style={{ top: topOffset, height }}
    >
      <View testID="rail_scroll_arrows_row" style={{ flexDirection: 'row', justifyContent: 'space-between' }}>
        <View testID="views_view_container_20" style={{ marginLeft: s(MARGIN + extraLeftMargin) }}>
          <Arrow side="left" onPress={left} />
        </View>
        <View testID="views_view_container_22" style={{ marginRight: s(MARGIN + extraRightMargin) }}>
          <Arrow side="right" onPress={right} />
        </View>
      </View>
    </View>
  )
}

function Arrow({ side, onPress }: { side: 'left' | 'right'; onPress?: () => void }) {
  const { box } = buttonLookById(useSignInButtonStyleId())
  const { backgroundColor = box.backgroundColor } = getFocusStylesWithOverride('Buttons').focus
  return (
    <Pressable
      {...a11yProps(['rail', 'scroll_arrows', side, 'button'], side === 'left' ? 'previous' : 'next')}
      focusable={false}
      className="scroll-arrow"
      style={{ ...box, backgroundColor }}
      onPress={onPress}
    >
      <View
        testID={`rail_scroll_arrows_${side}_icon_container`}
        style={{ minWidth: s(25), minHeight: s(25), alignItems: 'center', justifyContent: 'center' }}
      >
        <Icon icon={side === 'left' ? faChevronLeft : faChevronRight} color="#fff" size={getFontSize('text-lg')} />
      </View>
    </Pressable>
  )
}

function turnPage(direction: -1 | 1, { listRef, alignment, paddingStart }: ArrowProps): void {
  const list = listRef?.current
  const metrics = list?.getMetrics()
  const target = metrics && computeScrollTarget(metrics, direction, { alignment, paddingStart })
  if (!list || !target) return
  if (target.kind === 'index') list.scrollToIndex({ index: target.index, animated: true })
  else {
    const offset = target.kind === 'offset' ? target.x : target.kind === 'end' ? metrics.scrollableWidth : 0
    list.scrollToOffset({ offset, animated: true })
  }
}
