/** Adds "https://" to an address like "www.example.com", which a link would treat as a relative path. */
export const ensureUrlScheme = (address: string): string =>
  /^[^\s/?#:@]+\.[^\s/?#:@]+(:\d+)?([/?#]|$)/.test(address) ? `https://${address}` : address
