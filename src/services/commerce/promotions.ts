import type { ElementStyling } from '../../base/schemas/descriptor/elements'

type Styling = ElementStyling & { publisher_id?: string }
type PromotionRequest = (screenName: string, styling: Styling) => Promise<unknown>

const PROMOTION_REQUESTS = new Map<string, PromotionRequest>([
  ['castoolaads', async (...ad) => (await import('./displayAds')).getCastoolaAds(...ad)],
  ['castoolafullscreen', async (...ad) => (await import('./displayAds')).getFullscreenAd(...ad)],
  ['subscriber_message', async () => (await import('./messages')).getSubscriberMessages()],
  ['otas', async () => (await import('./updateNotice')).getUpdateNotice()],
])

/** Whether the promotion's data has to be requested. */
export const needsPromotionData = (kind: string): boolean => PROMOTION_REQUESTS.has(kind)

/** A request for an ad counts as a view, so it must not be repeated needlessly. */
export const isAd = (kind: string): boolean => kind === 'castoolaads' || kind === 'castoolafullscreen'

export const fetchPromotion = (kind: string, screenName: string, styling: ElementStyling) =>
  PROMOTION_REQUESTS.get(kind)?.(screenName, styling)
