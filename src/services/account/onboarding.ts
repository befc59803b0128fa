import { storeJson } from '../../base/app/stores/jsonStorage'
import { uiStore } from '../../base/app/stores/uiStore'

/** The introduction isn't shown again on this device. */
export function finishOnboarding(): void {
  uiStore.setState({ isOnboardingFinished: true })
  void storeJson('OnboardingFinished', true)
}
