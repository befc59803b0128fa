/*
 * Shows an error toast with the text key "title_unavailable".
 */
import { toastStore } from '../stores/toastStore'

export const showUnavailableToast = (): void => toastStore.getState().showToast('title_unavailable', 'error')
