/*
 * Builds a feed's item, whose address is an XML file named after its id; `placement` is undefined
 * whatever titleFields returns.
 */
import { imagesOf } from './images'
import { type RequestContext, titleFields } from './itemFields'
import type { FeedRecord } from './records'

export const feedItem = (record: FeedRecord, { origin, now }: RequestContext) => ({
  ...titleFields(record, now),
  placement: undefined,
  images: imagesOf(record.id, ['square', 'widescreen', 'background']),
  type: record.kind,
  url: `${origin}/feeds/${record.id}.xml`,
})
