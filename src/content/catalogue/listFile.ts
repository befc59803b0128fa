import { nowInSeconds } from '../../app/minuteClock'
import { deploymentFile } from '../deploymentFile'
import { fetchJsonClassified } from '../fetchJson'
import { sharedRequests } from '../sharedRequests'

const shared = sharedRequests<unknown>()

const PAUSE_MS = 250

// Lists change while the application runs, so a cache must never answer for them. Nothing when a file can't be had.
export function fetchListFile(...segments: string[]): Promise<unknown> {
  const address = deploymentFile(...segments)
  const ask = () => fetchJsonClassified(`${address}?t=${nowInSeconds()}`, { retries: 0 })
  return shared(address, async () => {
    let file = await ask()
    // Many lists don't exist: only a failure is worth another try.
    if (file.kind === 'error') {
      await new Promise(resolve => setTimeout(resolve, PAUSE_MS))
      file = await ask()
    }
    return file.kind === 'ok' ? file.json : undefined
  })
}
