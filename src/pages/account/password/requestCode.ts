import { faultText, type ServiceResponse } from '../../../base/app/requests/serviceResponse'
import { showErrorToast } from '../../../base/app/stores/useErrorToast'
import { showToast } from '../../../kit/components/toasts/showToast'
import { requestVanityCode } from '../../../services/account/signInMethods/passwordRequests'
import { forgotFlowStore } from './forgotFlowStore'

const NOT_SENT_TEXT_KEYS = { refused: 'forgot_vanity_error_system_setup' }

export const showPasswordError = (subtitle: string): void => showToast('login_error', 'error', { subtitle })

export const showPasswordRequestError = (response: ServiceResponse, textKeys = {}): void =>
  showErrorToast(faultText(response, { noResponse: 'forgot_vanity_error_network', ...textKeys }))

/** Returns whether the request succeeded, and shows an error if it didn't. */
export async function requestCode(username: string): Promise<boolean> {
  const response = await requestVanityCode(username)
  const isSent = response.outcome === 'done'
  if (isSent) forgotFlowStore.getState().markRequested()
  else showPasswordRequestError(response, NOT_SENT_TEXT_KEYS)
  return isSent
}
