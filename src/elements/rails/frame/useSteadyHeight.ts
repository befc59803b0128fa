import { useLayoutEffect, useRef } from 'react'
import type { TileSizing } from '../../../base/app/layout/tileSizing'
import type { LayoutEvent } from '../../../kit/focus/primitives'

/** Keeps the view with these props from shrinking until `sizing` changes. */
export function useSteadyHeight(sizing: TileSizing) {
  const ref = useRef<HTMLDivElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: another tile size resets the height
  useLayoutEffect(() => void ref.current?.style.removeProperty('min-height'), [sizing])
  const onLayout = ({ nativeEvent: { layout } }: LayoutEvent) => {
    // One pixel less than the measured height, which may be rounded up.
    const height = layout.height - 1
    const style = ref.current?.style
    if (style && height > (Number.parseFloat(style.minHeight) || 0)) style.minHeight = `${height}px`
  }
  return { ref, onLayout }
}
