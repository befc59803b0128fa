import { Navigation } from '../../app/routes/navigation'
import { authStore } from '../../app/stores/authStore'

/** Whether nobody has signed in yet: a shared title can be looked at before. */
export const isSignedOut = (): boolean => !authStore.getState().profiled

/** A page that was opened from a link has none beneath it. */
export function leaveDetails(): void {
  if (Navigation.canGoBack()) Navigation.goBack()
  else Navigation.goHome()
}
