// The external services for crash and bug reports, as defined in config.js.
import { config } from '../../base/app/deployment/config'
import { isWeb } from '../../base/app/device/platform'
import { fetchWithTimeout } from '../../base/app/requests/fetchWithTimeout'
import { asText } from '../../base/schemas/values'

export type ReportService = { address: string; key: string }

function serviceOf(name: 'crashReports' | 'bugReports'): ReportService | undefined {
  const settings = config(name)
  const address = asText(settings.address)?.replace(/\/$/, '')
  const key = asText(isWeb() ? settings.webKey || settings.key : settings.key)
  return address && key && isCrashReportingKeyConfigured(key) ? { address, key } : undefined
}

/** A deployment may have a placeholder instead of a key. */
const isCrashReportingKeyConfigured = (key: string): boolean => key !== '' && !key.includes('PLACEHOLDER')

export const crashService = () => serviceOf('crashReports')
export const bugService = () => serviceOf('bugReports')

export async function postReport({ address }: ReportService, path: string, body: object): Promise<unknown> {
  const response = await fetchWithTimeout(address + path, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
  })
  if (!response.ok) throw new Error(`The report service responded with HTTP ${response.status}`)
  return response.status === 204 ? undefined : response.json()
}
