/** Operators write "www.example.com" too, which nobody but a browser's address bar takes for a web page. */
export const webAddress = (address: string): string =>
  /^[^\s/?#:@]+\.[^\s/?#:@]+(:\d+)?([/?#]|$)/.test(address) ? `https://${address}` : address
