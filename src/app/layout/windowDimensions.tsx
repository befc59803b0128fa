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
  drawnFor: WindowSize
  /**
   * Another one means that what was drawn may have the wrong scale, also when the window has its old size again: parts of a
   * page that were drawn meanwhile have that of the time. Tablets have their layout epoch for that.
   */
  scales: number
}

function readWindow(last?: WindowDimensions): WindowDimensions {
  const { width, height } = getSize('window')
  const dimensions = { width, height }
  if (!last) return { dimensions, drawnFor: dimensions, scales: 0 }
  const isRescaled = isBrowser() || (isPhone() && isRescaledPhone(last.drawnFor, dimensions))
  return isRescaled ? { dimensions, drawnFor: dimensions, scales: last.scales + 1 } : { ...last, dimensions }
}

/** The window's size may arrive later than the change from full screen. */
function readAfterFullScreen(last: WindowDimensions): WindowDimensions {
  const { width, height } = getSize('window')
  const isBack = width === last.drawnFor.width && height === last.drawnFor.height
  return isBack && !isFullScreen() ? readWindow(last) : last
}

const WindowDimensionsContext = createContext<WindowDimensions | undefined>(undefined)

export function WindowDimensionsProvider({ children }: { children?: ReactNode }) {
  const [value, setValue] = useState(() => readWindow())
  useEffect(() => (isTV() ? undefined : onSettledResize(() => setValue(readWindow))), [])
  const [fullScreens, countFullScreen] = useReducer((count: number) => count + 1, 0)
  useEffect(() => {
    if (!isWeb()) return
    return onFullScreenResize(() => {
      countFullScreen()
      setValue(readAfterFullScreen)
    })
  }, [])
  const layoutEpoch = useDeviceStore(state => state.layoutEpoch)
  const edition = textsStore(state => state.edition)
  const language = useAppStore(state => state.selectedLanguage)
  return (
    <WindowDimensionsContext value={value}>
      <Provide of={FullScreenContext} value={fullScreens}>
        <Provide of={DrawnForContext} value={[value.scales, layoutEpoch, edition, language].join(' ')}>
          {children}
        </Provide>
      </Provide>
    </WindowDimensionsContext>
  )
}

const withoutProvider = readWindow()

export const useWindowDimensions = (): WindowDimensions => useContext(WindowDimensionsContext) ?? withoutProvider
