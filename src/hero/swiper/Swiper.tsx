// A ring of slides. Only the one that shows is drawn, and its two neighbours ready beside it.
import { type ReactNode, useDeferredValue } from 'react'
import { isTV } from '../../app/device/platform'
import { StyleSheet, View } from '../../focus/primitives'
import { renderedSlideOffsets, slideIndexAt } from './slidePositions'
import type { SwiperCore } from './useSwiperCore'

type Props<Item> = {
  items: readonly Item[]
  core: SwiperCore
  /** Of the slides beside the current one. */
  neighbourScale?: number
  renderSlide: (item: Item, isCurrent: boolean) => ReactNode
}

/** It fills its parent, which decides how much of the neighbours is seen. */
export function Swiper<Item>({ items, core, neighbourScale, renderSlide }: Props<Item>) {
  const { position, lag, elementWidth, glideMs, track } = core
  const moves = items.length > 1
  // Each slide keeps a layer of its own, so that a turn of the ring paints none of them anew.
  const layer = moves && (glideMs > 0 || !isTV()) && { willChange: 'transform' }
  // The new neighbour isn't needed yet: it must not hold up the first frame of the glide.
  const settled = useDeferredValue(position)
  const isDrawn = (offset: number) => offset !== Math.sign(position - settled) || offset === 0 || offset * lag < 0
  return (
    <View ref={track} style={[StyleSheet.absoluteFill, layer]}>
      {(moves ? renderedSlideOffsets(lag).filter(isDrawn) : [0]).map(offset => (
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
            {renderSlide(items[slideIndexAt(position + offset, items.length)]!, offset === 0)}
          </View>
        </View>
      ))}
    </View>
  )
}
