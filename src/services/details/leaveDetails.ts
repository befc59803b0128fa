import { Navigation } from '../../base/app/routes/navigation'
import { authStore } from '../../base/app/stores/authStore'

/** Whether no profile is in use yet. A shared title can be opened before signing in. */
export const isSignedOut = (): boolean => !authStore.getState().profiled

/** Goes to Home if there is no page to go back to, as after opening a link. */
export function leaveDetails(): void {
  if (Navigation.canGoBack()) Navigation.goBack()
  else Navigation.goHome()
}
