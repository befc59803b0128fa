import { ensureUrlScheme } from '../../app/requests/ensureUrlScheme'
import type { AppState } from '../../app/stores/appStore'

/** Where a larger product can be had: the offer's own page, else the operator's site. Only web pages count. */
export const shopAddress = ({ product, application }: AppState): string | undefined =>
  [product?.upsell?.url, application.settings?.website]
    .map(address => ensureUrlScheme(address ?? ''))
    .find(address => /^https?:\/\//i.test(address))
