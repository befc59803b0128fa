// Exchanges messages with the native shell in which Vega televisions run this page.
import { createListeners } from './listeners'
import { pageGlobal } from './page'

type Shell = { postMessage?: (text: string) => void }

const shell = () => pageGlobal('Vega') as Shell | undefined

const messages = createListeners<[data: unknown]>(page =>
  page.addEventListener('message', ({ source, data }) => {
    // The shell sends its messages from within this page, not from a frame or another window.
    if (source === null || source === page) messages.emit(data)
  }),
)

export const hasHostShell = (): boolean => typeof shell()?.postMessage === 'function'

export const postToHostShell = (message: object): void => shell()?.postMessage?.(JSON.stringify(message))

export const onHostShellMessage = messages.add
