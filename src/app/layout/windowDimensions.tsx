// Orientation and window size for views that must be drawn again when these change. Layouts follow `useRealDimensions`;
// `useWindowDimensions` is the bare window, and the one that pages and menus were last drawn for.
import { createContext, type ReactNode, useContext, useEffect, useMemo, useReducer, useState } from 'react'
import { getSize, isFullScreen, onFullScreenChange, onSizeChange } from '../../host/window/windowSize'
import { isBrowser, isPhone, isTV, isWeb } from '../device/platform'
import { useAppStore } from '../stores/appStore'
import { deviceStore, useDeviceStore } from '../stores/deviceStore'
import { textsStore } from '../texts/texts'
import { DrawnForContext, useDrawnFor } from './drawnFor'
import { createHeldContext, Provide, useHeldContext } from './heldContext'
import { isRescaledPhone } from './orientationUpdate'
import { getOrientation, getRealHeight, getRealWidth, isAdaptiveTablet } from './sizes'

type WindowSize = { width: number; height: number }

export function useOrientation(): 'landscape' | 'portrait' {
  useDrawnFor()
  return getOrientation()
}

/** Counts the window's changes to and from full screen. */
export const FullScreenContext = createHeldContext(0)

export function useRealDimensions(): WindowSize {
  useDrawnFor()
  useHeldContext(FullScreenContext)
  const layout = isAdaptiveTablet() ? deviceStore.getState() : undefined
  const width = layout?.windowWidth || getRealWidth()
  const height = layout?.windowHeight || getRealHeight()
  return useMemo(() => ({ width, height }), [width, height])
}

// The window's size arrives some time after the change to or from full screen.
function onFullScreenResize(listener: () => void): () => void {
  let awaitsSize = false
  const stopFullScreen = onFullScreenChange(() => {
    awaitsSize = true
    listener()
  })
  const stopSize = onSizeChange(() => {
    if (!awaitsSize && !isFullScreen()) return
    awaitsSize = false
    listener()
  })
  return () => {
    stopFullScreen()
    stopSize()
  }
}

const RESIZE_SETTLE_MS = 300

/** Calls back once a window keeps its new size. A video that goes to full screen and back is no new size. */
export function onSettledResize(listener: () => void, { alsoFullScreen = false } = {}): () => void {
  let wasFullScreen = false
  let timer: ReturnType<typeof setTimeout> | undefined
  const stop = onSizeChange(() => {
    const ignored = !alsoFullScreen && (wasFullScreen || isFullScreen())
    wasFullScreen = isFullScreen()
    if (ignored) return
    clearTimeout(timer)
    timer = setTimeout(listener, RESIZE_SETTLE_MS)
  })
  return () => {
    clearTimeout(timer)
    stop()
  }
}

type WindowDimensions = {
  dimensions: WindowSize
  /** Another one means that what was drawn has the wrong scale. Tablets have their layout epoch for that. */
  drawnFor: WindowSize
}

function readWindow(last?: WindowDimensions): WindowDimensions {
  const { width, height } = getSize('window')
  const dimensions = { width, height }
  const isRescaled = !last || isBrowser() || (isPhone() && isRescaledPhone(last.drawnFor, dimensions))
  return { dimensions, drawnFor: isRescaled ? dimensions : last.drawnFor }
}

const WindowDimensionsContext = createContext<WindowDimensions | undefined>(undefined)

export function WindowDimensionsProvider({ children }: { children?: ReactNode }) {
  const [value, setValue] = useState(() => readWindow())
  useEffect(() => (isTV() ? undefined : onSettledResize(() => setValue(readWindow))), [])
  const [fullScreens, countFullScreen] = useReducer((count: number) => count + 1, 0)
  useEffect(() => (isWeb() ? onFullScreenResize(countFullScreen) : undefined), [])
  // Not how often the window was resized: a film in full screen leads back to the size that the page has.
  const { width, height } = value.drawnFor
  const layoutEpoch = useDeviceStore(state => state.layoutEpoch)
  const edition = textsStore(state => state.edition)
  const language = useAppStore(state => state.selectedLanguage)
  return (
    <WindowDimensionsContext value={value}>
      <Provide of={FullScreenContext} value={fullScreens}>
        <Provide of={DrawnForContext} value={[width, height, layoutEpoch, edition, language].join(' ')}>
          {children}
        </Provide>
      </Provide>
    </WindowDimensionsContext>
  )
}

const withoutProvider = readWindow()

export const useWindowDimensions = (): WindowDimensions => useContext(WindowDimensionsContext) ?? withoutProvider
