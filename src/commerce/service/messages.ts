// What the operator writes to all viewers, or to one.

import dayjs from 'dayjs'
import localizedFormat from 'dayjs/plugin/localizedFormat'
import { appStore } from '../../app/stores/appStore'
import { findByLanguage } from '../../app/texts/findByLanguage'
import { getMessages } from '../../profiles/service/messages'
import { getOwner } from '../../profiles/service/owner'

dayjs.extend(localizedFormat)

export type SubscriberMessageSummary = { subject: string; timestamp?: number; message: string }

/** The reminder that a subscription is about to be renewed, when it is the newest message. Rejects like `getMessages`. */
export async function getSubscriberMessages(): Promise<SubscriberMessageSummary | undefined> {
  // Nobody writes to a viewer without an account.
  const newest = getOwner() ? (await getMessages()).at(-1) : undefined
  if (newest?.type !== 'renewal_reminders') return undefined
  const { subject = '', content = '', timestamp } = newest
  return { subject, timestamp, message: content }
}

type Translation = { name?: string; description?: string }

/** In the viewer's language, else in the first. */
export function resolveMessageDescription(translations: readonly Translation[] = []): string {
  const { selectedLanguage } = appStore.getState()
  const own = findByLanguage(translations, selectedLanguage)?.description
  return own ?? translations[0]?.description ?? ''
}

/** As a viewer reads it; empty for what is no date. */
export function messageDate(text: string | undefined): string {
  const date = dayjs(text || null)
  return date.isValid() ? date.format('ll') : ''
}
