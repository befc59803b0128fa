// The outside services that take crash and bug reports, as the page's config.js names them. Without an address and a
// key a service is off.
import { config } from '../../app/deployment/config'
import { isWeb } from '../../app/device/platform'
import { fetchWithTimeout } from '../../app/requests/fetchWithTimeout'
import { asText } from '../../schemas/values'

export type ReportService = { address: string; key: string }

function serviceOf(name: 'crashReports' | 'bugReports'): ReportService | undefined {
  const given = config(name)
  const address = asText(given.address)?.replace(/\/$/, '')
  const key = asText(isWeb() ? given.webKey || given.key : given.key)
  return address && key && isCrashReportingKeyConfigured(key) ? { address, key } : undefined
}

/** A build may come with a placeholder where its key belongs. */
const isCrashReportingKeyConfigured = (key: string): boolean => key !== '' && !key.includes('PLACEHOLDER')

export const crashService = () => serviceOf('crashReports')
export const bugService = () => serviceOf('bugReports')

export async function post({ address }: ReportService, path: string, body: object): Promise<unknown> {
  const answer = await fetchWithTimeout(address + path, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
  })
  if (!answer.ok) throw new Error(`The service answered ${answer.status}`)
  return answer.status === 204 ? undefined : answer.json()
}
