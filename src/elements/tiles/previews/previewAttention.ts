// Decides when a preview can have the viewer's attention: only while it is on the screen. A tile must also have the
// focus and, if the viewer uses a mouse, be under the pointer.
import { type RefObject, useEffect, useRef, useState } from 'react'
import { isHandheld } from '../../../base/app/device/platform'
import { getCurrentTarget, isUsingPointer } from '../../../kit/focus/focus'
import { targetUnderPointer } from '../../../kit/focus/moving/pointer'
import type { TileProps } from '../props'

/** The listener isn't called for an element that is on the screen from the start. */
function onScreenChange(element: Element, listener: (isOnScreen: boolean) => void): () => void {
  let wasOnScreen = true
  const observer = new IntersectionObserver(changes => {
    const isOnScreen = changes.at(-1)?.isIntersecting === true
    if (isOnScreen !== wasOnScreen) listener(isOnScreen)
    wasOnScreen = isOnScreen
  })
  observer.observe(element)
  return () => observer.disconnect()
}

/** For the preview of a page, which plays wherever the pointer and the focus are. */
export function useIsOnScreen(area: RefObject<Element | null>): boolean {
  const [isOnScreen, setOnScreen] = useState(true)
  useEffect(() => (area.current ? onScreenChange(area.current, setOnScreen) : undefined), [area])
  return isOnScreen
}

/** Follows the attention to the focused tile, until the returned function is called. */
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
  const stopObserving = onScreenChange(tile.element, isVisible => {
    isOnScreen = isVisible
    update()
  })
  const events = ['pointermove', 'pointerout', 'scroll']
  for (const name of events) document.addEventListener(name, update, true)
  update()
  return () => {
    stopObserving()
    for (const name of events) document.removeEventListener(name, update, true)
  }
}

/** Returns the tile's handlers, which call `begin` and `end` for its preview. */
export function useTileAttention(tile: TileProps, begin: () => void, end: () => void) {
  const latest = useRef({ begin, end })
  latest.current = { begin, end }
  const stopFollowing = useRef<() => void>(undefined)
  useEffect(() => () => stopFollowing.current?.(), [])
  return {
    onFocus() {
      stopFollowing.current?.()
      // A finger can't rest on a tile, so phones and tablets have no previews.
      if (!isHandheld()) {
        stopFollowing.current = followAttention(hasAttention =>
          hasAttention ? latest.current.begin() : latest.current.end(),
        )
      }
      tile.onFocus?.()
    },
    onBlur() {
      stopFollowing.current?.()
      end()
      tile.onBlur?.()
    },
    /** The preview ends before a player can open. */
    onPress(...pressed: Parameters<NonNullable<TileProps['onPress']>>) {
      end()
      tile.onPress?.(...pressed)
    },
  }
}
