// Decides when a tile has the viewer's attention, without which its preview ends: the tile has the focus and is on the
// screen, and a viewer who uses a mouse points at it.
import { useEffect, useRef } from 'react'
import { isHandheld } from '../../../base/app/device/platform'
import { getCurrentTarget, isUsingPointer } from '../../../kit/focus/focus'
import { onElementUnderPointerChange, targetUnderPointer } from '../../../kit/focus/moving/pointer'
import type { TileProps } from '../props'

/** Reports when the focused tile gets and loses the attention, until the returned function is called. */
function followAttention(onChange: (hasAttention: boolean) => void): () => void {
  const tile = getCurrentTarget()
  if (!tile) return () => {}
  let isOnScreen = true
  let hadAttention = false
  function update() {
    const hasAttention = isOnScreen && (!isUsingPointer() || targetUnderPointer() === tile)
    if (hasAttention === hadAttention) return
    hadAttention = hasAttention
    onChange(hasAttention)
  }
  update()
  const observer = new IntersectionObserver(changes => {
    isOnScreen = changes.at(-1)?.isIntersecting === true
    update()
  })
  observer.observe(tile.element)
  const stopListening = onElementUnderPointerChange(update)
  return () => {
    observer.disconnect()
    stopListening()
  }
}

/** Returns handlers for the tile, which call `begin` and `end` for its preview. */
export function useTileAttention(tile: TileProps, begin: () => void, end: () => void) {
  const latest = useRef({ begin, end })
  latest.current = { begin, end }
  const stopFollowing = useRef<() => void>(undefined)
  useEffect(() => () => stopFollowing.current?.(), [])
  return {
    onFocus() {
      // On phones and tablets the focus stays on the tile that was tapped last, which the viewer may have left long ago.
      if (!isHandheld())
        stopFollowing.current = followAttention(hasAttention => latest.current[hasAttention ? 'begin' : 'end']())
      tile.onFocus?.()
    },
    onBlur() {
      stopFollowing.current?.()
      end()
      tile.onBlur?.()
    },
    /** Ends the preview before a player can open. */
    onPress(...pressed: Parameters<NonNullable<TileProps['onPress']>>) {
      end()
      tile.onPress?.(...pressed)
    },
  }
}
