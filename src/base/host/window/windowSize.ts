// Size and pixel density of the window and the screen, and full screen.
import { createListeners } from '../listeners'
import { pageGlobal } from '../page'
import { testSwitch } from '../testSwitch'

export type Size = { width: number; height: number; scale: number; fontScale: number }

/** Values that a test has set. */
const overrides = testSwitch<{ window?: Partial<Size>; screen?: Partial<Size> }>('windowSize', {})

function browserSize(kind: 'window' | 'screen'): Pick<Size, 'width' | 'height'> {
  if (typeof window === 'undefined') return { width: 1280, height: 720 }
  const screen = kind === 'screen' ? (pageGlobal('screen') as Screen | undefined) : undefined
  return screen ?? { width: window.innerWidth, height: window.innerHeight }
}

export function getSize(kind: 'window' | 'screen'): Size {
  const { width, height } = browserSize(kind)
  return { width, height, scale: (pageGlobal('devicePixelRatio') as number) || 1, fontScale: 1, ...overrides[kind] }
}

/** Windows that are smaller than this and have dense pixels are taken to be zoomed in. */
const SMALLEST_UNZOOMED = { width: 1280, height: 720 }

/** How far the viewer has zoomed into the page of a browser, estimated from the size of the window. */
export function browserZoom({ width, height, scale }: Size): number {
  const ratioTo = (wide: unknown, high: unknown) => Math.min(Number(wide ?? 0) / width, Number(high ?? 0) / height)
  // Rounded, because the window's frame makes the ratio a little larger.
  const outerRatio = Math.round(20 * ratioTo(pageGlobal('outerWidth'), pageGlobal('outerHeight'))) / 20
  return Math.min(scale, Math.max(1, outerRatio, ratioTo(SMALLEST_UNZOOMED.width, SMALLEST_UNZOOMED.height)))
}

export const pixelDensity = (): number => getSize('window').scale

const sizeListeners = createListeners<[]>(page => page.addEventListener('resize', () => sizeListeners.emit()))
export const onSizeChange = sizeListeners.add

// Older browsers have full screen under names of their own.
type Prefixed = Record<string, (() => Promise<void> | undefined) | Element | null | undefined>
const FULL_SCREEN_ELEMENTS = [
  'fullscreenElement',
  'webkitFullscreenElement',
  'webkitCurrentFullScreenElement',
  'mozFullScreenElement',
  'msFullscreenElement',
]
const FULL_SCREEN_EVENTS = ['fullscreenchange', 'webkitfullscreenchange', 'mozfullscreenchange', 'MSFullscreenChange']

/** Replaces the browser's full screen where pages have none, as on an iPhone, and on other platforms than browsers. */
let isPseudoFullScreen = false

export function isFullScreen(): boolean {
  const page = pageGlobal('document') as Prefixed | undefined
  return isPseudoFullScreen || (!!page && FULL_SCREEN_ELEMENTS.some(name => page[name]))
}

const fullScreenListeners = createListeners<[]>(page => {
  for (const name of FULL_SCREEN_EVENTS) page.document.addEventListener(name, () => fullScreenListeners.emit())
})
export const onFullScreenChange = fullScreenListeners.add

export function setPseudoFullScreen(isWanted: boolean): void {
  isPseudoFullScreen = isWanted
  fullScreenListeners.emit()
}
