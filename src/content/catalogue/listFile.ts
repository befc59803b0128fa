import { nowInSeconds } from '../../app/minuteClock'
import { deploymentFile } from '../deploymentFile'
import { fetchJsonClassified } from '../fetchJson'
import { sharedRequests } from '../sharedRequests'

const shared = sharedRequests<unknown>()

// Lists change while the application runs, so a cache must never answer for them. Nothing when a file can't be had.
export function fetchListFile(...segments: string[]): Promise<unknown> {
  const address = deploymentFile(...segments)
  return shared(address, async () => {
    const file = await fetchJsonClassified(`${address}?t=${nowInSeconds()}`, { retries: 0 })
    return file.kind === 'ok' ? file.json : undefined
  })
}
