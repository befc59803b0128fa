import { faultText, type ServiceResponse } from '../../app/requests/serviceResponse'
import { showErrorToast } from '../../app/stores/useErrorToast'
import { showToast } from '../../components/toasts/showToast'
import { requestVanityCode } from '../service/signInMethods/passwordRequests'
import { forgotFlowStore } from './forgotFlowStore'

const NOT_SENT = { refused: 'forgot_vanity_error_system_setup' }

export const showPasswordError = (subtitle: string): void => showToast('login_error', 'error', { subtitle })

export const showPasswordRequestError = (answer: ServiceResponse, words = {}): void =>
  showErrorToast(faultText(answer, { unanswered: 'forgot_vanity_error_network', ...words }))

/** True when the service has sent one. Otherwise the viewer has been told why not. */
export async function requestCode(username: string): Promise<boolean> {
  const answer = await requestVanityCode(username)
  const isSent = answer.outcome === 'done'
  if (isSent) forgotFlowStore.getState().markRequested()
  else showPasswordRequestError(answer, NOT_SENT)
  return isSent
}
