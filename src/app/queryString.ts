// The query values of an address, as they stand (not percent-decoded). The last one of a name counts.
export function getQueryString(url: string): Record<string, string | undefined> {
  const pairs = url.matchAll(/[?&]([^=#]+)=([^&#]*)/g)
  return Object.fromEntries(Array.from(pairs, ([, key, value]) => [key, value]))
}
