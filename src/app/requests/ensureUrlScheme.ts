/** Adds "https://" where an operator has left it out, as in "www.example.com": a link would take that for a path. */
export const ensureUrlScheme = (address: string): string =>
  /^[^\s/?#:@]+\.[^\s/?#:@]+(:\d+)?([/?#]|$)/.test(address) ? `https://${address}` : address
