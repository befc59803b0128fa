// Records a payment in the account's document, with the time until which it gives access.
import dayjs from 'dayjs'
import { findContentAdapter, getContentAdapter, hasContentAdapter } from '../../base/app/items/contentAdapters'
import type { ContentItem } from '../../base/schemas/contentItem'
import { toCatalogueItem } from '../content/catalogue/catalogueItems'
import { addPurchase } from '../profiles/allProfiles'
import type { TransactionType } from './transaction'

export type RentalRule = NonNullable<ContentItem['payperview']>['rule']

const UNITS = ['second', 'minute', 'hour', 'day', 'week', 'month', 'year'] as const
const THOUSAND_YEARS = 1000 * 365 * 24 * 3600

/** Unix seconds. A rental without a valid period ends when it starts. */
export function accessEnd(transactionType: TransactionType, rule: RentalRule, start: number): number {
  if (transactionType === 'purchase') return start + THOUSAND_YEARS
  const unit = UNITS.find(one => one === rule?.access_type?.toLowerCase().replace(/s$/, ''))
  const length = Number(rule?.access_length)
  if (!unit || !(length > 0)) return start
  // A rental that ends later than any date of `dayjs`, such as one of 999999 years, lasts a thousand years.
  return Math.min(dayjs.unix(start).add(length, unit).unix() || Infinity, start + THOUSAND_YEARS)
}

export const contentTypeLabelKey = ({ _contentType }: ContentItem): string | undefined =>
  findContentAdapter(_contentType)?.uiConfig.ppvDisplayName

export const recordedContentType = (item: ContentItem): string => contentTypeLabelKey(item) ?? item._contentType

type Payment = {
  orderId: string
  content: ContentItem
  transactionType: TransactionType
  transactionAmount: number
  ppvStart: number
}

/** The purchase counts at once, before the service has stored it. */
export function recordEntitlement({ orderId, content, transactionType, transactionAmount, ppvStart }: Payment): void {
  if (!hasContentAdapter(content._contentType)) return
  const rule = content.payperview?.rule
  void addPurchase(getContentAdapter(content._contentType).uiConfig.ppvStorageKey, {
    // Stores the catalogue's item if there is one, because that of a details page may contain all episodes.
    content: toCatalogueItem(content),
    content_type: recordedContentType(content),
    transaction_type: transactionType,
    transaction_amount: transactionAmount,
    access_type: rule?.access_type,
    access_length: rule?.access_length,
    ppv_rule: rule,
    ppv_start: ppvStart,
    ppv_end: accessEnd(transactionType, rule, ppvStart),
    order_id: orderId,
  })
}
