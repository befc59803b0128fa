import { afterEach, expect, test, vi } from 'vitest'
import { syncServiceTime } from '../../../base/app/clocks/serviceClock'
import { appStore } from '../../../base/app/stores/appStore'
import { uploadFile } from './objectStorage'

const MINUTE = 60_000

vi.hoisted(() => vi.stubGlobal('window', { profiles: { accessKeyId: 'key', secretAccessKey: 'secret' } }))

afterEach(() => vi.useRealTimers())

// The storage rejects requests that were signed more than 15 minutes away from its own time, usually without returning
// that time.
test.each([-25, 25, 60])(
  'writes are signed with the time of the service, although the device clock is wrong by %i minutes',
  async minutes => {
    const serviceTime = Date.UTC(2026, 5, 1, 20)
    vi.useFakeTimers({ now: serviceTime + minutes * MINUTE, toFake: ['Date'] })
    syncServiceTime(serviceTime)
    appStore.setState({
      application: { storage: { service: { hostname: 'eu.storage.test', label: 'shop', region: 'eu' } } } as never,
    })
    const signed: number[] = []
    vi.stubGlobal('fetch', async (_: string, { headers }: RequestInit) => {
      const date = new Headers(headers).get('x-amz-date') ?? ''
      signed.push(Date.parse(date.replace(/^(\d{4})(\d\d)(\d\d)T(\d\d)(\d\d)/, '$1-$2-$3T$4:$5:')))
      return new Response('')
    })
    await uploadFile('profiles_v2.json', {}, 'ann')
    expect(Math.abs(signed[0]! - serviceTime) / MINUTE).toBeLessThan(15)
  },
)

test('a write counts as failed if the response reports that, even with the status 200', async () => {
  vi.stubGlobal('fetch', async () => Response.json({ success: false }))
  await expect(uploadFile('profiles_v2.json', {}, 'ann')).rejects.toThrow('PUT failed')
})
