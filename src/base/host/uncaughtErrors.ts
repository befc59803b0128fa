import { createListeners } from './listeners'

const listeners = createListeners<[error: unknown]>(page => {
  // `error` events without an error are ignored, such as those from scripts of another origin.
  page.addEventListener('error', ({ error }) => error && listeners.emit(error))
  page.addEventListener('unhandledrejection', ({ reason }) => listeners.emit(reason))
})

/** Calls the listener for errors and rejections that no code has handled. */
export const onUncaughtError = listeners.add
