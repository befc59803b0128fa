import { createListeners } from './listeners'

const listeners = createListeners<[error: unknown]>(page => {
  // Without an error it is another origin's, or a notice of the browser about its own layout.
  page.addEventListener('error', ({ error }) => error && listeners.emit(error))
  page.addEventListener('unhandledrejection', ({ reason }) => listeners.emit(reason))
})

/** Told of errors and rejections that nobody has dealt with. */
export const onUncaughtError = listeners.add
