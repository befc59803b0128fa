/** The query parameters of a URL, not percent-decoded. */
export function getQueryString(url: string): Record<string, string | undefined> {
  const pairs = url.matchAll(/[?&]([^=#]+)=([^&#]*)/g)
  return Object.fromEntries(Array.from(pairs, ([, key, value]) => [key, value]))
}

/** Returns a malformed value unchanged. */
export function decodeValue(value: string): string {
  try {
    return decodeURIComponent(value)
  } catch {
    return value
  }
}

/** Builds a query such as "a=1&b=2". */
export const toQueryString = (values: Record<string, string | undefined>): string =>
  Object.entries(values)
    .map(([key, value]) => `${key}=${encodeURIComponent(value ?? '')}`)
    .join('&')
