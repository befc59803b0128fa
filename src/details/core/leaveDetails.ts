import { Navigation } from '../../app/routes/navigation'

/** A page that was opened from a link has none beneath it. */
export function leaveDetails(): void {
  if (Navigation.canGoBack()) Navigation.goBack()
  else Navigation.goHome()
}
