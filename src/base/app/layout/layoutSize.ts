// The window size for which the layout is computed.
import { focusedTextField } from '../../host/input/keys'
import { browserZoom, getSize, onSizeChange, type Size } from '../../host/window/windowSize'
import { isBrowser, isHandheld, isPhone, isPWA, isWeb } from '../device/platform'
import { deviceStore } from '../stores/deviceStore'
import { isHeldSideways, isTemporaryResize, needsRelayout } from './sizeChange'

export type Sizes = Record<'window' | 'screen', Size>

const readSizes = (): Sizes => ({ window: getSize('window'), screen: getSize('screen') })

let sizes = readSizes()
export const layoutSizes = (): Sizes => sizes

let zoom = browserZoom(sizes.window)
/** The layout is scaled by the browser's zoom: a smaller window in CSS pixels would otherwise cancel the zoom. */
export const layoutZoom = (): number => (isBrowser() ? zoom : 1)

/** Adopts the window's current size, unless it is temporary. */
export function applyWindowSize(): void {
  clearTimeout(resizeTimer)
  resizeTimer = undefined
  const { window: before } = sizes
  const now = readSizes()
  if (
    isHandheld() &&
    isTemporaryResize(before, now.window, {
      isPhone: isPhone(),
      isTyping: focusedTextField() !== undefined,
      screen: now.screen,
    })
  )
    return
  sizes = now
  zoom = browserZoom(now.window)
  const isNew = isHandheld() ? needsRelayout(before, now.window, isPhone()) : !isSame(before, now.window)
  if (isNew) deviceStore.setState(({ layoutEpoch }) => ({ layoutEpoch: layoutEpoch + 1 }))
}

const isSame = (one: Size, other: Size) => one.width === other.width && one.height === other.height

/** Whether the phone is held sideways. As long as the width is the same, nobody has turned it. */
export function isPhoneSideways(): boolean {
  const now = readSizes()
  return isHeldSideways(now.window.width === sizes.window.width ? sizes.window : now.window, now.screen)
}

const RESIZE_DEBOUNCE_MS = 300
let resizeTimer: ReturnType<typeof setTimeout> | undefined

/** Whether a change of the window's size is still being debounced. */
export const isResizePending = (): boolean => resizeTimer !== undefined

function applyWindowSizeDebounced(): void {
  clearTimeout(resizeTimer)
  resizeTimer = setTimeout(applyWindowSize, RESIZE_DEBOUNCE_MS)
}

// Resizes of a browser's window are debounced, except on phones: dragging its edge changes the size continuously.
onSizeChange(() => (isWeb() && !isPWA() ? applyWindowSizeDebounced() : applyWindowSize()))

// Checks the size again, because a new one may have been ignored while a text field had the focus.
globalThis.document?.addEventListener('focusout', () => {
  if (isHandheld() && !isSame(getSize('window'), sizes.window)) applyWindowSizeDebounced()
})
