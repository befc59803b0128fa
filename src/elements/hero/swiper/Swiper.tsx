// A ring of slides.
import { type ReactNode, useDeferredValue } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { renderedSlideOffsets, slideIndexAt } from './slidePositions'
import type { SwiperCore } from './useSwiperCore'

type Props<Item> = {
  items: readonly Item[]
  core: SwiperCore
  /** The scale of the slides beside the current one. */
  neighbourScale?: number
  renderSlide: (item: Item, isCurrent: boolean) => ReactNode
}

/** Fills its parent, and doesn't clip the slides beside the current one. */
export function Swiper<Item>({ items, core, neighbourScale, renderSlide }: Props<Item>) {
  const { position, index, lag, elementWidth, glideMs, track } = core
  const moves = items.length > 1
  // On compositor layers, the slides can move without a repaint.
  const layer = moves && (glideMs > 0 || !isTV()) && { willChange: 'transform' }
  // The new neighbour may render later, because it must not delay the first frame of the animation.
  const deferredPosition = useDeferredValue(position)
  const isRendered = (offset: number) =>
    offset !== Math.sign(position - deferredPosition) || offset === 0 || offset * lag < 0
  return (
    <View ref={track} style={[StyleSheet.absoluteFill, layer]}>
      {(moves ? renderedSlideOffsets(lag).filter(isRendered) : [0]).map(offset => (
        <View
          key={position + offset}
          aria-hidden={offset !== 0}
          dataSet={{ background: offset === 0 ? undefined : 'slide' }}
          style={[StyleSheet.absoluteFill, layer, { transform: `translateX(${offset * elementWidth}px)` }]}
        >
          <View
            style={[
              StyleSheet.absoluteFill,
              neighbourScale !== undefined && {
                transform: `scale(${offset === 0 ? 1 : neighbourScale})`,
                transition: `transform ${glideMs}ms cubic-bezier(0.25, 1, 0.5, 1)`,
              },
            ]}
          >
            {renderSlide(items[slideIndexAt(index + offset, items.length)]!, offset === 0)}
          </View>
        </View>
      ))}
    </View>
  )
}
