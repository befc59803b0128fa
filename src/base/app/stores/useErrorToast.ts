import { useEffect, useEffectEvent } from 'react'
import { toastStore } from './toastStore'

/** `text` has to be translated already. */
export function showErrorToast(text: string, titleKey = 'login_error'): void {
  if (text) toastStore.getState().showToast(titleKey, 'error', { subtitle: text, subtitleLiteral: true })
}

/** `onShown` has to clear the error, so that the same one can appear again. */
export function useErrorToast(error: string | null | undefined, onShown: () => void, titleKey?: string): void {
  const show = useEffectEvent((subtitle: string) => {
    showErrorToast(subtitle, titleKey)
    onShown()
  })
  useEffect(() => {
    if (error) show(error)
  }, [error])
}
