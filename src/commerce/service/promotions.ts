// The operator's ads and messages between the rails. Nobody waits for them; their code comes with the first request.
import type { ElementStyling } from '../../schemas/descriptor/elements'

type Styling = ElementStyling & { publisher_id?: string }
type Question = (screenName: string, styling: Styling) => Promise<unknown>

const QUESTIONS = new Map<string, Question>([
  ['castoolaads', async (...ad) => (await import('./displayAds')).getCastoolaAds(...ad)],
  ['castoolafullscreen', async (...ad) => (await import('./displayAds')).getFullscreenAd(...ad)],
  ['subscriber_message', async () => (await import('./messages')).getSubscriberMessages()],
  ['otas', async () => (await import('./updateNotice')).getUpdateNotice()],
])

/** These show only what was answered. */
export const isFetchedPromotion = (kind: string): boolean => QUESTIONS.has(kind)

/** An ad counts as seen when it is answered, so one that is there stays until the viewer comes back to the page. */
export const isAd = (kind: string): boolean => kind === 'castoolaads' || kind === 'castoolafullscreen'

export const fetchPromotion = (kind: string, screenName: string, styling: ElementStyling) =>
  QUESTIONS.get(kind)?.(screenName, styling)
