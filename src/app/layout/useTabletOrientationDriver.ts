import { useEffect } from 'react'
import { getSize, onSizeChange, type Size } from '../../host/window/windowSize'
import { isWeb } from '../device/platform'
import { deviceStore } from '../stores/deviceStore'
import { computeOrientationUpdate } from './orientationUpdate'
import { isAdaptiveTablet, ROTATION_SETTLE_MS } from './sizes'
import { onSettledResize } from './windowDimensions'

/**
 * Keeps the device store's orientation and layout size true on tablets that turn. `onNewLayout` is called before anything
 * is drawn in it.
 */
export function useTabletOrientationDriver(onNewLayout: () => void): void {
  useEffect(() => (isAdaptiveTablet() ? followWindow(onNewLayout) : undefined), [onNewLayout])
}

function followWindow(onNewLayout: () => void): () => void {
  let last: Size | undefined
  let settling: ReturnType<typeof setTimeout> | undefined
  const settle = () => deviceStore.setState({ isRotating: false })

  const takeSize = () => {
    const size = getSize('window')
    const { orientation, isNewLayout, isFlipped, isKeyboard } = computeOrientationUpdate(last, size)
    if (isKeyboard) return
    last = size
    if (!isNewLayout) return
    deviceStore.setState(({ layoutEpoch, isRotating }) => ({
      tabletOrientation: orientation,
      layoutEpoch: layoutEpoch + 1,
      windowWidth: size.width,
      windowHeight: size.height,
      isRotating: isRotating || isFlipped,
    }))
    onNewLayout()
    if (!isFlipped) return
    clearTimeout(settling)
    settling = setTimeout(settle, ROTATION_SETTLE_MS)
  }

  takeSize()
  // A tablet may be turned while a video fills its screen.
  const stop = isWeb() ? onSettledResize(takeSize, { alsoFullScreen: true }) : onSizeChange(takeSize)
  return () => {
    stop()
    clearTimeout(settling)
    settle()
  }
}
