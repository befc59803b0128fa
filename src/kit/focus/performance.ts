import { getPerfFlags } from '../../base/app/performance/performanceFlags'
import { appStore } from '../../base/app/stores/appStore'

export const getPerfConfig = () => ({
  focusAnimator: getPerfFlags().focusAnimator,
  focusBorderColor: appStore.getState().application.theme?.focus?.buttons?.focus?.borderColor,
})
