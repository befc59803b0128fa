import { ensureUrlScheme } from '../../../base/app/requests/ensureUrlScheme'
import type { AppState } from '../../../base/app/stores/appStore'

/**
 * The page that sells a larger subscription: that of the offer, or else the operator's website. Only web pages count.
 */
export const shopAddress = ({ product, application }: AppState): string | undefined =>
  [product?.upsell?.url, application.settings?.website]
    .map(address => ensureUrlScheme(address ?? ''))
    .find(address => /^https?:\/\//i.test(address))
