// Dates of a feed in the viewer's language.
import dayjs from 'dayjs'
import relativeTime from 'dayjs/plugin/relativeTime'
import { formatUnixDate } from '../../base/app/texts/formatUnixDate'
import type { NewsItem } from '../../services/feeds/feed'

dayjs.extend(relativeTime)

/** For example "3 days ago". */
export const timeSinceUpdate = ({ updatedAt }: { updatedAt?: number }): string =>
  updatedAt === undefined ? '' : dayjs.unix(updatedAt).fromNow()

/** Date and time, formatted for the profile's `clock` setting. */
export function publishedText({ publishedAt }: NewsItem, clock: string | undefined): string {
  const joint = dayjs.locale() === 'en' ? ' [at] ' : ', '
  return formatUnixDate(publishedAt, `${DAY}${joint}${clock === '24 Hour' ? 'HH:mm' : 'hh:mm A'}`)
}

export const publishedDay = ({ publishedAt }: NewsItem): string => formatUnixDate(publishedAt, DAY)

const DAY = 'DD MMM YYYY'
