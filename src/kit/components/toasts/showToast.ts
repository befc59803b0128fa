import { toastStore } from '../../../base/app/stores/toastStore'

export const { showToast } = toastStore.getState()
