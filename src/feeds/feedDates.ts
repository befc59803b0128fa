// Dates of a feed in the viewer's language.
import dayjs from 'dayjs'
import relativeTime from 'dayjs/plugin/relativeTime'
import type { FeedNews, NewsItem } from './service/feed'

dayjs.extend(relativeTime)

/** Such as "3 days ago"; nothing where the feed doesn't say when it was updated. */
export const updatedText = ({ updatedAt }: { updatedAt?: number }): string =>
  updatedAt === undefined ? '' : dayjs.unix(updatedAt).fromNow()

export type DatedNewsItem = NewsItem & {
  /** With the time of day. */
  published?: string
  publishedShort?: string
}

/** `clock` is the profile's. */
export function buildNewsItems({ newsItems }: FeedNews, clock?: string): DatedNewsItem[] {
  const time = clock === '24 Hour' ? 'HH:mm' : 'hh:mm A'
  const joint = dayjs.locale() === 'en' ? ' [at] ' : ', '
  return newsItems.map(item => {
    if (item.publishedAt === undefined) return item
    const date = dayjs.unix(item.publishedAt)
    const publishedShort = date.format('DD MMM YYYY')
    return { ...item, published: publishedShort + date.format(joint + time), publishedShort }
  })
}
