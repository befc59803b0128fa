import { toastStore } from '../stores/toastStore'

/** For a press or a link to a title that the service doesn't have, or not any more. */
export const showUnavailableToast = (): void => toastStore.getState().showToast('title_unavailable', 'error')
