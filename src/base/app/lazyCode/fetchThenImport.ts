// Wraps the `import()` calls of the built application (see tools/dynamicImportPlugin.mjs).
//
// After a failed import, Chromium doesn't request the script again until the page reloads, so the files are fetched
// first.
import { meaningOfStatus } from '../../host/responseMeaning'
import { CONTENT_FETCH_TIMEOUT_MS, fetchWithTimeout, HttpError } from '../requests/fetchWithTimeout'
import { reloadIfOutdated } from './outdatedVersion'

const files = new Map<string, Promise<void>>()

/** `names`: the scripts and style sheets that the module needs, relative to `importer`. */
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
  // The files of a packaged application are on the device, and `fetch` can't read them.
  if (!address.startsWith('http')) return
  const { ok, status, headers } = await fetchWithTimeout(address, undefined, CONTENT_FETCH_TIMEOUT_MS)
  // Some servers respond with an HTML page if a file is missing.
  const isPage = ok && headers.get('Content-Type')?.includes('html')
  // A missing file may have been replaced by a newer version.
  if (meaningOfStatus(status) === 'gone' || isPage) await reloadIfOutdated()
  if (!ok) throw new HttpError(status, ` for ${address}`)
  if (isPage) throw new Error(`No script at ${address}`)
}

function addStyleSheet(href: string): Promise<void> {
  const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', crossOrigin: 'anonymous', href })
  return new Promise((resolve, reject) => {
    const fail = () => {
      clearTimeout(timer)
      link.remove()
      // A second request may find out why the style sheet failed.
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
