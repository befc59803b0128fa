import { toastStore } from '../../../base/app/stores/toastStore'

/** Shows a short notice over every page. */
export const { showToast } = toastStore.getState()
