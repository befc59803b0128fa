// The areas at the edges of the screen that notches, system bars or the on-screen keyboard cover.
import { type CSSProperties, type ReactNode, useEffect, useRef, useState, useSyncExternalStore } from 'react'
import { onSizeChange } from '../../host/window/windowSize'
import { isTV } from '../device/platform'
import { createFreezableContext, FreezableProvider, useFreezableContext } from './freezableContext'

export type Insets = { top: number; right: number; bottom: number; left: number }

export const NO_INSETS: Insets = { top: 0, right: 0, bottom: 0, left: 0 }

export const InsetsContext = createFreezableContext(NO_INSETS)

export const useSafeAreaInsets = (): Insets => useFreezableContext(InsetsContext)

type AreaProps = { style?: CSSProperties; children?: ReactNode }

const fill: CSSProperties = { display: 'flex', flexDirection: 'column', flex: 1, minHeight: 0 }

// The style of a hidden element, whose padding has the size of the browser's insets.
const probe: CSSProperties = {
  position: 'fixed',
  visibility: 'hidden',
  pointerEvents: 'none',
  padding: 'env(safe-area-inset-top) env(safe-area-inset-right) env(safe-area-inset-bottom) env(safe-area-inset-left)',
}

export function SafeAreaProvider({ style, children }: AreaProps) {
  const [insets, setInsets] = useState(NO_INSETS)
  const element = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (isTV()) return
    const measure = () => setInsets(paddingOf(element.current!))
    measure()
    return onSizeChange(measure)
  }, [])
  return (
    <FreezableProvider of={InsetsContext} value={insets}>
      <div style={{ ...fill, ...style }}>{children}</div>
      <div ref={element} style={probe} />
    </FreezableProvider>
  )
}

function paddingOf(element: Element): Insets {
  const { paddingTop, paddingRight, paddingBottom, paddingLeft } = getComputedStyle(element)
  return {
    top: Number.parseFloat(paddingTop),
    right: Number.parseFloat(paddingRight),
    bottom: Number.parseFloat(paddingBottom),
    left: Number.parseFloat(paddingLeft),
  }
}

export const useKeyboardHeight = (): number => useSyncExternalStore(onVisibleAreaChange, keyboardHeight)

function onVisibleAreaChange(listener: () => void): () => void {
  if (isTV()) return () => {}
  window.visualViewport?.addEventListener('resize', listener)
  return () => window.visualViewport?.removeEventListener('resize', listener)
}

// Zooming in also reduces the visible part of the page, but must not count as a keyboard.
function keyboardHeight(): number {
  const visible = isTV() ? undefined : window.visualViewport
  const covered = visible ? Math.round(window.innerHeight - visible.height * Math.max(1, visible.scale)) : 0
  // Without a keyboard, the two heights may differ by one pixel.
  return covered > 1 ? covered : 0
}
