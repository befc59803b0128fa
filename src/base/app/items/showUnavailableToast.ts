import { toastStore } from '../stores/toastStore'

/** Shown after a press or a link to a title that the service doesn't have or has removed. */
export const showUnavailableToast = (): void => toastStore.getState().showToast('title_unavailable', 'error')
