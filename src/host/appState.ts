// Whether the application is in front.
import { createListeners } from './listeners'
import { pageGlobal } from './page'
import { testSwitch } from './testSwitch'

export type ForegroundState = 'active' | 'background'

type Controls = {
  /** Holds over what the browser says. */
  state?: ForegroundState
  report(state: ForegroundState | undefined): void
  /** A browser never warns by itself. */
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
// An event reaches the window after the document.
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
/** Hears of it last: the others may have to note what plays. */
export const afterAppHidden = hiddenListeners.add
/** The page is being closed: only what is done at once still happens. */
export const onPageHide = hideListeners.add
/** The page was opened, or was closed and kept by the browser, and is back. */
export const onPageShow = showListeners.add
export const onMemoryWarning = memoryListeners.add
