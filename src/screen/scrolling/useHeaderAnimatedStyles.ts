import { useRef, useState } from 'react'
import type { ScrollEvent } from '../../focus/scrolling/ScrollView'

const SLIDES_FROM = 150
const SHOWN = { transform: 'none', transition: 'transform 200ms' }
const HIDDEN = { ...SHOWN, transform: 'translateY(-300px)' }

/** Slides a header out of the window while a page is scrolled down, and back in on the way up. */
export function useHeaderAnimatedStyles() {
  const [isHidden, setHidden] = useState(false)
  const lastY = useRef(0)
  /** Where the page stood at the last reset: it may report that offset once more. */
  const resetY = useRef(0)
  const [handlers] = useState(() => ({
    handleScroll({ nativeEvent: { contentOffset } }: ScrollEvent) {
      const { y } = contentOffset
      if (y === resetY.current) return
      setHidden(y >= SLIDES_FROM && y >= lastY.current)
      lastY.current = y
    },
    resetScroll() {
      resetY.current = lastY.current
      lastY.current = 0
      setHidden(false)
    },
  }))
  return { animatedStyles: isHidden ? HIDDEN : SHOWN, ...handlers }
}
