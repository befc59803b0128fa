import { storeJson } from '../../base/app/stores/jsonStorage'
import { uiStore } from '../../base/app/stores/uiStore'

export function finishOnboarding(): void {
  uiStore.setState({ isOnboardingFinished: true })
  void storeJson('OnboardingFinished', true)
}
