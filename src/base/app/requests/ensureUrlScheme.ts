/** Adds a missing "https://", as in "www.example.com", because a link would treat that as a relative path. */
export const ensureUrlScheme = (address: string): string =>
  /^[^\s/?#:@]+\.[^\s/?#:@]+(:\d+)?([/?#]|$)/.test(address) ? `https://${address}` : address
