import { useEffect, useRef } from 'react'
import { onKey } from '../../base/host/input/keys'
import type { ScrollHandle } from '../focus/scrolling/ScrollView'

const SCROLL_STEP = 50

/** Returns a ref for a `ScrollView` with a text. Up and down scroll it, whatever has the focus. */
export function useScrollByArrows(step = SCROLL_STEP) {
  const text = useRef<ScrollHandle>(null)
  useEffect(
    () =>
      onKey(({ name, phase }) => {
        const element = text.current?.element
        if (!element || (phase !== 'down' && phase !== 'repeat') || (name !== 'up' && name !== 'down')) return
        const offset = element.scrollTop + (name === 'up' ? -step : step)
        text.current?.scrollToOffset({ offset, animated: true })
      }),
    [step],
  )
  return text
}
