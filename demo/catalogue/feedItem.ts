import { imagesOf } from './pictures'
import type { FeedRecord } from './records'
import { type RequestContext, titleParts } from './titleParts'

export const feedItem = (record: FeedRecord, { origin, now }: RequestContext) => ({
  ...titleParts(record, now),
  placement: undefined,
  images: imagesOf(record.id, ['square', 'widescreen', 'background']),
  type: record.kind,
  url: `${origin}/feeds/${record.id}.xml`,
})
