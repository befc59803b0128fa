import dayjs from 'dayjs'
import localizedFormat from 'dayjs/plugin/localizedFormat'

dayjs.extend(localizedFormat)

/** A time that the service names in unix seconds, by a pattern of the date library. Empty for what is no time. */
export function formatUnixDate(seconds: unknown, pattern: string): string {
  const date = dayjs.unix(Number(seconds))
  return date.isValid() ? date.format(pattern) : ''
}
