// Asks for a config.js that hasn't come until it is there. Then the page begins anew: nearly everything reads it at once.
import { pageAddress, reloadPage } from '../../host/page'
import { backoffDelay } from '../clocks/jitter'
import { fetchWithTimeout } from '../requests/fetchWithTimeout'
import { isConfigMissing } from './config'

/** `headline`: what there is to say where the file itself isn't at fault. */
type Reason = { headline?: string; faults: string[] }

export async function awaitConfig(tell: (reason: Reason) => void): Promise<void> {
  for (let failures = 0; ; failures++) {
    const failure = await failureOnTheWay()
    if (!failure) await runConfig()
    if (!isConfigMissing()) return reloadPage()
    if (failure) tell({ headline: 'config.js could not be loaded. Trying again...', faults: [failure] })
    else tell({ faults: ['It is missing beside index.html, or has a mistake in its syntax.'] })
    await new Promise(resolve => setTimeout(resolve, backoffDelay(failures)))
  }
}

async function failureOnTheWay(): Promise<string | undefined> {
  // The page of a packaged application has no way to go.
  if (!pageAddress()?.href.startsWith('http')) return undefined
  try {
    const { ok, status } = await fetchWithTimeout('config.js', { cache: 'reload' })
    return ok || status === 404 ? undefined : `The web server answers: HTTP ${status}`
  } catch {
    return 'The web server does not answer, or this device has no connection.'
  }
}

function runConfig(): Promise<unknown> {
  return new Promise(resolve => {
    const script = document.createElement('script')
    Object.assign(script, { src: 'config.js', onload: resolve, onerror: resolve })
    document.head.append(script)
  })
}
