import { toastStore } from '../../../base/app/stores/toastStore'

/** Shows a short notice over every page. For components and plain functions alike. */
export const { showToast } = toastStore.getState()
