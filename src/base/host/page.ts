// The web page that the application runs in: its globals, its address and its platform.

/** A property of the page's window; undefined where there is none. */
export function pageGlobal(name: string): unknown {
  return typeof window === 'undefined' ? undefined : (window as unknown as Record<string, unknown>)[name]
}

type PageAddress = { href: string; search: string; hash: string }

export function pageAddress(): PageAddress | undefined {
  const location = pageGlobal('location') as Location | undefined
  return location && { href: location.href, search: location.search, hash: location.hash }
}

/** Removes parameters from the address bar and the history entry, whether they are in the query or in the fragment. */
export function removeFromPageAddress(names: string[]): void {
  const address = pageAddress()
  if (!address) return
  const search = withoutParameters(address.search, names)
  const hash = withoutParameters(address.hash, names)
  if (search === address.search && hash === address.hash) return
  const url = new URL(address.href)
  url.search = search
  url.hash = hash
  window.history.replaceState(window.history.state, '', url)
}

/** Removes the last segment of the path from the address bar if it has this name. */
export function removeFromPagePath(name: string): boolean {
  const address = pageAddress()
  const url = address && new URL(address.href)
  if (!url?.pathname.endsWith(`/${name}`)) return false
  url.pathname = url.pathname.slice(0, -name.length)
  window.history.replaceState(window.history.state, '', url)
  return true
}

/** The query ("?a=1&b=2") or fragment ("#a=1", "#/home?a=1") without these parameters; the rest stays as written. */
export function withoutParameters(addressPart: string, names: string[]): string {
  const start = /^(#[^?]*\?|\?|#)/.exec(addressPart)?.[0] ?? ''
  const parameters = addressPart.slice(start.length).split('&')
  const remaining = parameters.filter(parameter => !names.includes([...new URLSearchParams(parameter).keys()][0] ?? ''))
  if (remaining.length === parameters.length) return addressPart
  return remaining.length ? start + remaining.join('&') : start.slice(0, -1)
}

/** Screen readers choose their voice by this language. */
export function setPageLanguage(code: string): void {
  const page = pageGlobal('document') as Document | undefined
  if (page) page.documentElement.lang = code || 'en'
}

export const reloadPage = (): void => window.location.reload()

export function platformName(): string {
  const platform = pageGlobal('PLATFORM')
  return typeof platform === 'string' && platform ? platform : 'androidtv'
}

/** Adds the platform to a name, because several platforms may share an origin. */
export const withPlatformPrefix = (name: string): string => `${platformName()}:${name}`
