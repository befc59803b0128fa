import { useLayoutEffect, useRef } from 'react'
import type { TileSizing } from '../../app/layout/tileSizing'
import type { LayoutEvent } from '../../focus/primitives'

/**
 * Tiles have more or fewer lines below them, and only some are drawn. The view that gets these props keeps the greatest
 * height it has had, so that the rails below don't hop up and down while this one scrolls.
 */
export function useSteadyHeight(sizing: TileSizing) {
  const ref = useRef<HTMLDivElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: tiles of another size begin anew
  useLayoutEffect(() => void ref.current?.style.removeProperty('min-height'), [sizing])
  const onLayout = ({ nativeEvent: { layout } }: LayoutEvent) => {
    // The layout is rounded: with one unit less, the view can't grow by being measured.
    const height = layout.height - 1
    const style = ref.current?.style
    if (style && height > (Number.parseFloat(style.minHeight) || 0)) style.minHeight = `${height}px`
  }
  return { ref, onLayout }
}
