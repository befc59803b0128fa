// The window size for which the layout is computed. It ignores temporary sizes, such as that above an on-screen
// keyboard, so that the parts of a page fit together.
import { focusedTextField } from '../../host/input/keys'
import { browserZoom, getSize, onSizeChange, type Size } from '../../host/window/windowSize'
import { isBrowser, isHandheld, isPhone, isPWA, isWeb } from '../device/platform'
import { deviceStore } from '../stores/deviceStore'
import { isTemporaryResize, needsRelayout } from './sizeChange'

export type Sizes = Record<'window' | 'screen', Size>

const readSizes = (): Sizes => ({ window: getSize('window'), screen: getSize('screen') })

let sizes = readSizes()
export const layoutSizes = (): Sizes => sizes

let zoom = browserZoom(sizes.window)
/**
 * The browser's zoom. The layout is scaled by it, because it would otherwise shrink with the window's width in CSS
 * pixels and cancel the zoom.
 */
export const layoutZoom = (): number => (isBrowser() ? zoom : 1)

/** Adopts the window's current size, unless it is temporary. */
export function applyWindowSize(): void {
  clearTimeout(resizeTimer)
  resizeTimer = undefined
  const { window: before } = sizes
  const now = readSizes()
  if (
    isHandheld() &&
    isTemporaryResize(before, now.window, { isPhone: isPhone(), isTyping: focusedTextField() !== undefined })
  )
    return
  sizes = now
  zoom = browserZoom(now.window)
  const isNew = isHandheld() ? needsRelayout(before, now.window, isPhone()) : !isSame(before, now.window)
  if (isNew) deviceStore.setState(({ layoutEpoch }) => ({ layoutEpoch: layoutEpoch + 1 }))
}

const isSame = (one: Size, other: Size) => one.width === other.width && one.height === other.height

const RESIZE_DEBOUNCE_MS = 300
let resizeTimer: ReturnType<typeof setTimeout> | undefined

/** Whether a new window size hasn't been applied yet. The browser may change scroll offsets meanwhile. */
export const isResizePending = (): boolean => resizeTimer !== undefined

function applyWindowSizeDebounced(): void {
  clearTimeout(resizeTimer)
  resizeTimer = setTimeout(applyWindowSize, RESIZE_DEBOUNCE_MS)
}

// While a browser's window is being dragged, its size changes continuously, so the layout waits for the last change.
onSizeChange(() => (isWeb() && !isPWA() ? applyWindowSizeDebounced() : applyWindowSize()))

// On phones and tablets, a lower window is ignored while a text field has the focus, because it may be due to the
// on-screen keyboard. So the size is checked again once the field has lost the focus.
globalThis.document?.addEventListener('focusout', () => {
  if (isHandheld() && !isSame(getSize('window'), sizes.window)) applyWindowSizeDebounced()
})
