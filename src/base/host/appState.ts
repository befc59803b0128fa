// Whether the application is in the foreground, and other events in the life of its page.
import { createListeners } from './listeners'
import { pageGlobal } from './page'
import { testSwitch } from './testSwitch'

export type ForegroundState = 'active' | 'background'

type Controls = {
  /** The state that a test simulates. */
  state?: ForegroundState
  report(state: ForegroundState | undefined): void
  /** Simulates a memory warning, which no browser sends. */
  warnOfMemory(): void
}

const controls = testSwitch<Controls>('appState', {
  report(state) {
    controls.state = state
    stateListeners.emit(appState())
  },
  warnOfMemory: () => memoryListeners.emit(),
})

const stateListeners = createListeners<[ForegroundState]>(page =>
  page.document.addEventListener('visibilitychange', () => stateListeners.emit(appState())),
)
// The window receives the event after the document, so these listeners are called last.
const hiddenListeners = createListeners(page =>
  page.addEventListener('visibilitychange', () => appState() === 'background' && hiddenListeners.emit()),
)
const hideListeners = createListeners<[]>(page => page.addEventListener('pagehide', () => hideListeners.emit()))
const showListeners = createListeners<[]>(page => page.addEventListener('pageshow', () => showListeners.emit()))
const memoryListeners = createListeners<[]>()

export function appState(): ForegroundState {
  const page = pageGlobal('document') as Document | undefined
  return controls.state ?? (page?.visibilityState === 'hidden' ? 'background' : 'active')
}

export const onAppState = stateListeners.add
/**
 * Calls the listener when the application is hidden, after the listeners of `onAppState`, which may have to save what
 * is playing.
 */
export const afterAppHidden = hiddenListeners.add
/** Calls the listener when the page is being closed or left, after which asynchronous work may not be completed. */
export const onPageHide = hideListeners.add
/** Calls the listener when the page has loaded, and when the browser has restored it from its cache. */
export const onPageShow = showListeners.add
export const onMemoryWarning = memoryListeners.add
