import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { authStore } from '../../app/stores/authStore'

/** A shared title can be looked at before anybody has signed in. */
export const isOnlyLooking = (): boolean => !authStore.getState().profiled

/** A page that was opened from a link has none beneath it: it leads Home, or to the start on the way there. */
export function leaveDetails(): void {
  if (Navigation.canGoBack()) Navigation.goBack()
  else if (isOnlyLooking()) Navigation.reset({ routes: [{ name: ScreenNames.Language }] })
  else Navigation.goHome()
}
