import { Navigation } from '../../app/routes/navigation'
import { authStore } from '../../app/stores/authStore'

/** A shared title can be looked at before anybody has signed in. */
export const isOnlyLooking = (): boolean => !authStore.getState().profiled

/** A page that was opened from a link has none beneath it. */
export function leaveDetails(): void {
  if (Navigation.canGoBack()) Navigation.goBack()
  else Navigation.goHome()
}
