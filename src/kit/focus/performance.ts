// The device's settings for the focus animation: a slow device shows the focus by a border instead of growing.
import { getPerfFlags } from '../../base/app/performance/performanceFlags'
import { appStore } from '../../base/app/stores/appStore'

export const getPerfConfig = () => ({
  focusAnimator: getPerfFlags().focusAnimator,
  focusBorderColor: appStore.getState().application.theme?.focus?.buttons?.focus?.borderColor,
})
