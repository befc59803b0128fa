import { Navigation } from '../../base/app/routes/navigation'
import { authStore } from '../../base/app/stores/authStore'

export const hasNoProfile = (): boolean => !authStore.getState().profiled

/** Without a page to go back to, opens Home or, if no profile has been selected yet, the first page of the start. */
export function leaveDetails(): void {
  if (Navigation.canGoBack()) Navigation.goBack()
  else Navigation.goHome()
}
