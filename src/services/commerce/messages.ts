import dayjs from 'dayjs'
import localizedFormat from 'dayjs/plugin/localizedFormat'
import { appStore } from '../../base/app/stores/appStore'
import { findByLanguage } from '../../base/app/texts/findByLanguage'
import { getMessages } from '../profiles/messages'
import { getOwner } from '../profiles/owner'

dayjs.extend(localizedFormat)

export type SubscriberMessageSummary = { subject: string; timestamp?: number; message: string }

/** The reminder of a subscription's renewal, if it is the last message. Rejects if the messages can't be read. */
export async function getSubscriberMessages(): Promise<SubscriberMessageSummary | undefined> {
  // Without an account there are no personal messages.
  const newest = getOwner() ? (await getMessages()).at(-1) : undefined
  if (newest?.type !== 'renewal_reminders') return undefined
  const { subject = '', content = '', timestamp } = newest
  return { subject, timestamp, message: content }
}

type Translation = { name?: string; description?: string }

/** The description in the viewer's language, or else the first one. */
export function resolveMessageDescription(translations: readonly Translation[] = []): string {
  const { selectedLanguage } = appStore.getState()
  const translated = findByLanguage(translations, selectedLanguage)?.description
  return translated ?? translations[0]?.description ?? ''
}

/** Empty if `text` is no date. */
export function messageDate(text: string | undefined): string {
  const date = dayjs(text || null)
  return date.isValid() ? date.format('ll') : ''
}
