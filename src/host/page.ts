// The page that we run in: its globals, its address, and which build it is.

/** A property of the page's window; undefined where there is none. */
export function pageGlobal(name: string): unknown {
  return typeof window === 'undefined' ? undefined : (window as unknown as Record<string, unknown>)[name]
}

type PageAddress = { href: string; search: string; hash: string }

export function pageAddress(): PageAddress | undefined {
  const location = pageGlobal('location') as Location | undefined
  return location && { href: location.href, search: location.search, hash: location.hash }
}

/** Takes parameters out of the address bar and the history entry, whether they stand in the query or the fragment. */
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

/** Takes the last part of the path out of the address bar, if it is this one, so that the folder stays. Says whether. */
export function removeFromPagePath(name: string): boolean {
  const address = pageAddress()
  const url = address && new URL(address.href)
  if (!url?.pathname.endsWith(`/${name}`)) return false
  url.pathname = url.pathname.slice(0, -name.length)
  window.history.replaceState(window.history.state, '', url)
  return true
}

/** The query ("?a=1&b=2") or fragment ("#a=1", "#/home?a=1") without these parameters; the rest stays as written. */
export function withoutParameters(part: string, names: string[]): string {
  const start = /^(#[^?]*\?|\?|#)/.exec(part)?.[0] ?? ''
  const parameters = part.slice(start.length).split('&')
  const kept = parameters.filter(parameter => !names.includes([...new URLSearchParams(parameter).keys()][0] ?? ''))
  if (kept.length === parameters.length) return part
  return kept.length ? start + kept.join('&') : start.slice(0, -1)
}

/** Screen readers choose their voice by it. */
export function setPageLanguage(code: string): void {
  const page = pageGlobal('document') as Document | undefined
  if (page) page.documentElement.lang = code || 'en'
}

export const reloadPage = (): void => window.location.reload()

/** The device that this page is. */
export function platformName(): string {
  const platform = pageGlobal('PLATFORM')
  return typeof platform === 'string' && platform ? platform : 'androidtv'
}

/** Name of stored data of this build alone: several builds may share an origin, each a device of its own. */
export const withPlatformPrefix = (name: string): string => `${platformName()}:${name}`
