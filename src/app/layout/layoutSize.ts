// The size that everything is drawn for. The window may have another for a moment: while it is dragged, above a keyboard,
// or while a phone is turned. There is only one at a time, so no page ever has parts of two.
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
/** By how much more than the window all is drawn larger: who zooms wants that. */
export const layoutZoom = (): number => (isBrowser() ? zoom : 1)

/** Takes the window's size, and has everything in front drawn for it. */
export function applyWindowSize(): void {
  clearTimeout(resting)
  resting = undefined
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
let resting: ReturnType<typeof setTimeout> | undefined

/** The window has a new size that nothing is drawn for yet: by itself it moves what is scrolled. */
export const isResizePending = (): boolean => resting !== undefined

function applyWindowSizeDebounced(): void {
  clearTimeout(resting)
  resting = setTimeout(applyWindowSize, RESIZE_DEBOUNCE_MS)
}

// A browser's window is dragged from one size to the next.
onSizeChange(() => (isWeb() && !isPWA() ? applyWindowSizeDebounced() : applyWindowSize()))

// The keyboard goes, and the window may have got a smaller share of the screen behind it.
globalThis.document?.addEventListener('focusout', () => {
  if (isHandheld() && !isSame(getSize('window'), sizes.window)) applyWindowSizeDebounced()
})
