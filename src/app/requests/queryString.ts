/** The query values of an address, as they stand (not percent-decoded). The last one of a name counts. */
export function getQueryString(url: string): Record<string, string | undefined> {
  const pairs = url.matchAll(/[?&]([^=#]+)=([^&#]*)/g)
  return Object.fromEntries(Array.from(pairs, ([, key, value]) => [key, value]))
}

/** A value of such an address, decoded where that is possible. */
export function decodeValue(value: string): string {
  try {
    return decodeURIComponent(value)
  } catch {
    return value
  }
}

/** The other way: "a=1&b=2", percent-encoded. */
export const toQueryString = (values: Record<string, string | undefined>): string =>
  Object.entries(values)
    .map(([key, value]) => `${key}=${encodeURIComponent(value ?? '')}`)
    .join('&')
