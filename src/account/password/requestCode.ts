import { showToast } from '../../components/toasts/showToast'
import { requestVanityCode } from '../service/signInMethods/passwordRequests'
import { forgotFlowStore } from './forgotFlowStore'

/** What the service says about a code that it doesn't send, and the text for it. */
const REQUEST_ERROR_KEYS: Readonly<Record<string, string>> = {
  customer_not_found: 'forgot_vanity_error_customer_not_found',
  sales_channel_not_allowed: 'forgot_vanity_error_sales_channel',
  system_setup_error: 'forgot_vanity_error_system_setup',
  template_not_defined: 'forgot_vanity_error_template_not_defined',
  mail_sent_error: 'forgot_vanity_error_mail_sent',
  sms_sent_error: 'forgot_vanity_error_sms_sent',
}

const requestErrorKey = (error: string): string =>
  (Object.hasOwn(REQUEST_ERROR_KEYS, error) && REQUEST_ERROR_KEYS[error]) || 'forgot_vanity_error_system_setup'

export const showFault = (subtitle: string): void => showToast('login_error', 'error', { subtitle })

/** True when the service has sent one. Otherwise the viewer has been told why not. */
export async function requestCode(username: string): Promise<boolean> {
  const reply = await requestVanityCode(username).catch(() => undefined)
  if (reply?.success) forgotFlowStore.getState().markRequested()
  else showFault(reply ? requestErrorKey(reply.error) : 'forgot_vanity_error_network')
  return reply?.success === true
}
