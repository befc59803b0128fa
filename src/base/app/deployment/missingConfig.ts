// Requests a missing config.js until it loads, and then reloads the page for the modules that read it while they load.
import { pageAddress, reloadPage } from '../../host/page'
import { meaningOfStatus } from '../../host/responseMeaning'
import { backoffDelay } from '../clocks/jitter'
import { fetchWithTimeout } from '../requests/fetchWithTimeout'
import { isConfigMissing } from './config'

/** `headline` replaces the usual headline of the error page. */
type Reason = { headline?: string; faults: string[] }

export async function reloadOnceConfigured(onFailure: (reason: Reason) => void): Promise<void> {
  for (let failures = 0; ; failures++) {
    const failure = await networkFailure()
    if (!failure) await runConfig()
    if (!isConfigMissing()) return reloadPage()
    if (failure) onFailure({ headline: 'Couldn’t load config.js. Trying again…', faults: [failure] })
    else onFailure({ faults: ['The file is missing next to index.html, or it has a syntax error.'] })
    await new Promise(resolve => setTimeout(resolve, backoffDelay(failures)))
  }
}

async function networkFailure(): Promise<string | undefined> {
  // A packaged application loads config.js from the device, not from a server.
  if (!pageAddress()?.href.startsWith('http')) return undefined
  try {
    const { status } = await fetchWithTimeout('config.js', { cache: 'reload' })
    return ['ok', 'gone'].includes(meaningOfStatus(status))
      ? undefined
      : `The web server responded with HTTP ${status}.`
  } catch {
    return 'The web server isn’t responding, or this device is offline.'
  }
}

function runConfig(): Promise<unknown> {
  return new Promise(resolve => {
    const script = document.createElement('script')
    Object.assign(script, { src: 'config.js', onload: resolve, onerror: resolve })
    document.head.append(script)
  })
}
