import { appStore } from '../../../base/app/stores/appStore'
import { getTranslation } from '../../../base/app/texts/texts'
import type { AccountUser } from '../../../base/schemas/account'
import { refusal, type SignInFailure } from './signInResult'

export const isDeleted = (user: AccountUser): boolean => user.deleted === true || user.customer?.is_deleted === true

export function closedAccountRefusal(user: AccountUser): SignInFailure | undefined {
  if (isDeleted(user)) return refusal('error_credentials')
  return user.customer?.disabled === true ? refusal('error_disabled') : undefined
}

export function statusRefusal({ status, expire }: AccountUser): SignInFailure | undefined {
  switch (status) {
    case 'active':
    case 'trial':
    case 'gracing':
    case 'pending':
      return undefined
    case 'expired':
      return refusal(
        'error_expired',
        Number(expire) ? `${getTranslation('expired_at')}: ${localDateTime(Number(expire))}` : undefined,
      )
    case 'suspended':
      return refusal('error_suspended')
    case 'cancelled':
      return refusal('error_cancelled')
    default:
      return refusal('error_auth_unknown', status ? `status: ${status}` : undefined)
  }
}

function localDateTime(unixSeconds: number): string {
  const { selectedLanguageCode: code } = appStore.getState()
  // Falls back to English, because `toLocaleDateString` throws for an invalid language code.
  const locale = /^[a-z]{2,3}(-[a-z]{2})?$/i.test(code) ? code : 'en'
  const time = new Date(unixSeconds * 1000)
  const day = time.toLocaleDateString(locale, { day: 'numeric', month: 'short', year: 'numeric' })
  return `${day} ${time.toLocaleTimeString(locale, { timeStyle: 'short' })}`
}
