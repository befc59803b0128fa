import { ensureUrlScheme } from '../../../base/app/requests/ensureUrlScheme'
import type { AppState } from '../../../base/app/stores/appStore'

/** The web address in the operator's offer, or else that of the operator's website. */
export const shopAddress = ({ product, application }: AppState): string | undefined =>
  [product?.upsell?.url, application.settings?.website]
    .map(address => ensureUrlScheme(address ?? ''))
    .find(address => /^https?:\/\//i.test(address))
