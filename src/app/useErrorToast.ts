import { useEffect, useEffectEvent } from 'react'
import { toastStore } from './stores/toastStore'

/** Shows each new error text as a toast. `onShown` clears the text, so that the same error can be shown again. */
export function useErrorToast(error: string | null | undefined, onShown: () => void, titleKey = 'login_error'): void {
  const show = useEffectEvent((subtitle: string) => {
    toastStore.getState().showToast(titleKey, 'error', { subtitle, subtitleLiteral: true })
    onShown()
  })
  useEffect(() => {
    if (error) show(error)
  }, [error])
}
