import dayjs from 'dayjs'
import localizedFormat from 'dayjs/plugin/localizedFormat'

dayjs.extend(localizedFormat)

/** Formats unix seconds with a dayjs pattern. */
export function formatUnixDate(seconds: unknown, pattern: string): string {
  const date = dayjs.unix(Number(seconds))
  return date.isValid() ? date.format(pattern) : ''
}
