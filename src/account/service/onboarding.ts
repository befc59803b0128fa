import { storeJson } from '../../app/stores/jsonStorage'
import { uiStore } from '../../app/stores/uiStore'

/** The introduction isn't shown again on this device. */
export function finishOnboarding(): void {
  uiStore.setState({ isOnboardingFinished: true })
  void storeJson('OnboardingFinished', true)
}
