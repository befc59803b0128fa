// Size and pixel density of the window and the screen, and full screen.
import { createListeners } from '../listeners'
import { pageGlobal } from '../page'
import { testSwitch } from '../testSwitch'

export type Size = { width: number; height: number; scale: number; fontScale: number }

/** Values that a test gives hold over the browser's. */
const given = testSwitch<{ window?: Partial<Size>; screen?: Partial<Size> }>('windowSize', {})

function browserSize(kind: 'window' | 'screen'): Pick<Size, 'width' | 'height'> {
  if (typeof window === 'undefined') return { width: 1280, height: 720 }
  const screen = kind === 'screen' ? (pageGlobal('screen') as Screen | undefined) : undefined
  return screen ?? { width: window.innerWidth, height: window.innerHeight }
}

export function getSize(kind: 'window' | 'screen'): Size {
  const { width, height } = browserSize(kind)
  return { width, height, scale: (pageGlobal('devicePixelRatio') as number) || 1, fontScale: 1, ...given[kind] }
}

/** No window that isn't enlarged is smaller than this and has dense pixels. */
const PLAIN = { width: 1280, height: 720 }

/**
 * How much the viewer has enlarged the page of a browser: the window stays, and has fewer and denser pixels. Those that
 * don't tell how large the window is from outside are known by that.
 */
export function browserZoom({ width, height, scale }: Size): number {
  const fits = (wide: unknown, high: unknown) => Math.min(Number(wide ?? 0) / width, Number(high ?? 0) / height)
  // The frame of the window takes a little.
  const told = Math.round(20 * fits(pageGlobal('outerWidth'), pageGlobal('outerHeight'))) / 20
  return Math.min(scale, Math.max(1, told, fits(PLAIN.width, PLAIN.height)))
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

/** Stands in for the whole screen where no page can have it, as on an iPhone. */
let fillsPage = false

export function isFullScreen(): boolean {
  const page = pageGlobal('document') as Prefixed | undefined
  return fillsPage || (!!page && FULL_SCREEN_ELEMENTS.some(name => page[name]))
}

const fullScreenListeners = createListeners<[]>(page => {
  for (const name of FULL_SCREEN_EVENTS) page.document.addEventListener(name, () => fullScreenListeners.emit())
})
export const onFullScreenChange = fullScreenListeners.add

export function setPseudoFullScreen(isWanted: boolean): void {
  fillsPage = isWanted
  fullScreenListeners.emit()
}
