// The visible toast, which a new one replaces immediately.
import { createStore } from './createStore'

const DEFAULT_TOAST_DURATION_MS = 5000

export type ToastVariant = 'success' | 'error' | 'warning' | 'info'

export type Toast = {
  id: number
  /** A text key, or the text itself if `literal` is true. */
  messageKey: string
  literal: boolean
  subtitleKey: string | undefined
  /**
   * Independent of `literal`: an error toast can combine a title key with a finished text.
   */
  subtitleLiteral: boolean
  variant: ToastVariant
  /**
   * Only recorded here; the store starts no timer to hide the toast.
   */
  durationMs: number
}

type ToastOptions = {
  literal?: boolean
  subtitle?: string
  subtitleLiteral?: boolean
  durationMs?: number
}

type ToastState = {
  current: Toast | null
  showToast(messageKey: string, variant?: ToastVariant, options?: ToastOptions): void
  hideToast(): void
}

/**
 * Outside the state, so ids keep rising after a toast was hidden: the first is 1, the next 2, even
 * with equal texts.
 */
let lastId = 0

export const toastStore = createStore<ToastState>(set => ({
  current: null,
  // Missing options are filled in with `??`, so a duration of 0 stays 0.
  showToast: (messageKey, variant = 'success', options = {}) => {
    lastId += 1
    set({
      current: {
        id: lastId,
        messageKey,
        literal: options.literal ?? false,
        subtitleKey: options.subtitle,
        subtitleLiteral: options.subtitleLiteral ?? false,
        variant,
        durationMs: options.durationMs ?? DEFAULT_TOAST_DURATION_MS,
      },
    })
  },
  hideToast: () => set({ current: null }),
}))

export const useToastStore = toastStore
