// Registers the service worker, which stores the application's own files for a start without a connection.
import { pageGlobal } from '../page'

const serviceWorkers = () => (pageGlobal('navigator') as Partial<Navigator> | undefined)?.serviceWorker

/** Does nothing on insecure pages, for which browsers have no service workers. */
export async function registerServiceWorker(): Promise<void> {
  const workers = serviceWorkers()
  if (!workers) return
  await workers.register('sw.js')
  if (!workers.controller) {
    await new Promise(resolve => workers.addEventListener('controllerchange', resolve, { once: true }))
  }
  // The service worker stores fonts when they are requested, so those that were loaded before it was active are
  // requested again.
  const files = performance.getEntriesByType('resource').map(({ name }) => name)
  for (const font of files.filter(name => name.endsWith('.woff2'))) void fetch(font).catch(() => {})
}

const UPDATE_TIMEOUT_MS = 60_000

/** Updates the stored files, from which the next start may load the application. */
export async function updateServiceWorker(): Promise<void> {
  const registration = await serviceWorkers()?.getRegistration()
  await registration?.update()
  const worker = registration?.installing ?? registration?.waiting
  if (!worker || worker.state === 'activated') return
  await new Promise<void>((resolve, reject) => {
    worker.addEventListener('statechange', () => {
      if (worker.state === 'activated') resolve()
      if (worker.state === 'redundant') reject(new Error('The new version could not be installed'))
    })
    setTimeout(reject, UPDATE_TIMEOUT_MS, new DOMException('Installing the new version timed out', 'TimeoutError'))
  })
}
