import { serviceTimeSeconds } from '../../base/app/clocks/serviceClock'
import { getContentAdapter, hasContentAdapter } from '../../base/app/items/contentAdapters'
import { profileStore } from '../../base/app/stores/profileStore'
import { isPlainObject, type PlainObject, recordsOf } from '../../base/schemas/values'
import { isPpvGated, type PricedItem } from './pricing'

/** The times are unix seconds, and 0 without access. */
export type PpvAccessStatus = { isPayPerView: boolean; timePayPerViewStart: number; timePayPerViewEnd: number }

const NO_ACCESS: PpvAccessStatus = { isPayPerView: false, timePayPerViewStart: 0, timePayPerViewEnd: 0 }

/** Null means a rental without an end, as earlier versions stored it. */
const endOf = ({ ppv_end }: PlainObject) => (ppv_end === null ? Infinity : Number(ppv_end))

/** `type` is any name of a content type: "Movies", "Movie", "Program". */
export function payperviewStatus(
  type: string | undefined,
  contentId: string,
  document = profileStore.getState().allProfiles,
): PpvAccessStatus {
  const lists = document?.payperview
  if (!isPlainObject(lists) || !type || !hasContentAdapter(type)) return NO_ACCESS
  const now = serviceTimeSeconds()
  const purchase = recordsOf(lists[getContentAdapter(type).uiConfig.ppvStorageKey]).find(
    record => isPlainObject(record.content) && record.content._id === contentId && endOf(record) > now,
  )
  if (!purchase) return NO_ACCESS
  return {
    isPayPerView: true,
    timePayPerViewStart: Number(purchase.ppv_start) || 0,
    timePayPerViewEnd: endOf(purchase),
  }
}

export const hasPaidAccess = (item: { _id: string; _contentType?: string }): boolean =>
  payperviewStatus(item._contentType, item._id).isPayPerView

/** Whether the title is sold, and the account has no running rental or purchase of it. */
export const mustPayFor = (item: PricedItem & { _id: string; _contentType?: string }): boolean =>
  isPpvGated(item) && !hasPaidAccess(item)

/** Whether the item isn't in the subscription, or must be paid for. */
export const lacksAccess = (item: Parameters<typeof mustPayFor>[0] & { upsell?: unknown }): boolean =>
  Boolean(item.upsell) || mustPayFor(item)
