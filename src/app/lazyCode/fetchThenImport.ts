// Stands around every `import()` of the built application (see tools/dynamicImportPlugin.mjs).
//
// A browser remembers a script that it failed to import, and never asks for it again while the page lives. So the files
// are fetched first, which may fail and be repeated at will; the import then finds them in the cache.
import { CONTENT_FETCH_TIMEOUT_MS, fetchWithTimeout, HttpError } from '../requests/fetchWithTimeout'
import { reloadIfOutdated } from './outdatedVersion'

const files = new Map<string, Promise<void>>()

/** `names`: the scripts and style sheets that the module needs, as seen from `importer`. */
export async function fetchThenImport<Code>(load: () => Promise<Code>, names: string[] = [], importer?: string) {
  await Promise.all(names.map(name => fetchOnce(new URL(name, importer).href)))
  return load()
}

function fetchOnce(address: string): Promise<void> {
  let file = files.get(address)
  if (!file) {
    if (isInPage(address)) return Promise.resolve()
    file = address.endsWith('.css') ? addStyleSheet(address) : fetchFile(address)
    files.set(address, file)
    file.catch(() => files.delete(address))
  }
  return file
}

const isInPage = (address: string) =>
  [...document.scripts].some(({ src }) => src === address) ||
  [...document.querySelectorAll('link')].some(({ href }) => href === address)

async function fetchFile(address: string): Promise<void> {
  // Files of an installed package need no network, and can't be fetched.
  if (!address.startsWith('http')) return
  const { ok, status, headers } = await fetchWithTimeout(address, undefined, CONTENT_FETCH_TIMEOUT_MS)
  // Some servers, and a hotel's network, answer everything with a page.
  const isPage = ok && headers.get('Content-Type')?.includes('html')
  // Nothing else says that the file is gone.
  if (status === 404 || status === 410 || isPage) await reloadIfOutdated()
  if (!ok) throw new HttpError(status, ` for ${address}`)
  if (isPage) throw new Error(`No script at ${address}`)
}

function addStyleSheet(href: string): Promise<void> {
  const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', crossOrigin: 'anonymous', href })
  return new Promise((resolve, reject) => {
    const fail = () => {
      clearTimeout(timer)
      link.remove()
      // The element doesn't tell whether the server refused it or never answered.
      fetchFile(href).then(() => reject(new Error(`No style sheet at ${href}`)), reject)
    }
    const timer = setTimeout(fail, CONTENT_FETCH_TIMEOUT_MS)
    link.onload = () => {
      clearTimeout(timer)
      resolve()
    }
    link.onerror = fail
    document.head.append(link)
  })
}
