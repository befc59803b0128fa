import { useEffect, useEffectEvent } from 'react'
import { toastStore } from './toastStore'

/** `text` is ready to be shown. Without one there is no toast. */
export function showErrorToast(text: string, titleKey = 'login_error'): void {
  if (text) toastStore.getState().showToast(titleKey, 'error', { subtitle: text, subtitleLiteral: true })
}

/** Shows each new error text as a toast. `onShown` clears the text, so that the same error can be shown again. */
export function useErrorToast(error: string | null | undefined, onShown: () => void, titleKey?: string): void {
  const show = useEffectEvent((subtitle: string) => {
    showErrorToast(subtitle, titleKey)
    onShown()
  })
  useEffect(() => {
    if (error) show(error)
  }, [error])
}
