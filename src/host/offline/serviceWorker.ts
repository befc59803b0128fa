// Has the browser keep the application's own files, so that the next start needs no connection.
import { pageGlobal } from '../page'

const serviceWorkers = () => (pageGlobal('navigator') as Partial<Navigator> | undefined)?.serviceWorker

/** Only secure pages may: https, or the machine itself. Elsewhere nothing happens. */
export async function registerServiceWorker(): Promise<void> {
  const workers = serviceWorkers()
  if (!workers) return
  await workers.register('sw.js')
  if (!workers.controller) {
    await new Promise(resolve => workers.addEventListener('controllerchange', resolve, { once: true }))
  }
  // What was loaded before has passed it by: the fonts in use are asked for once more, from the browser's cache.
  const files = performance.getEntriesByType('resource').map(({ name }) => name)
  for (const font of files.filter(name => name.endsWith('.woff2'))) void fetch(font).catch(() => {})
}

const RENEWAL_LIMIT_MS = 60_000

/** Fetches the newest version of the kept files, if there are any: a slow network would start the older ones again. */
export async function updateServiceWorker(): Promise<void> {
  const registration = await serviceWorkers()?.getRegistration()
  await registration?.update()
  const worker = registration?.installing ?? registration?.waiting
  if (!worker || worker.state === 'activated') return
  await new Promise<void>((resolve, reject) => {
    worker.addEventListener('statechange', () => {
      if (worker.state === 'activated') resolve()
      if (worker.state === 'redundant') reject(new Error('The new version could not be kept'))
    })
    setTimeout(reject, RENEWAL_LIMIT_MS, new DOMException('The new version takes too long', 'TimeoutError'))
  })
}
