import { afterEach, expect, test, vi } from 'vitest'
import { syncServiceTime } from '../../../base/app/clocks/serviceClock'
import { appStore } from '../../../base/app/stores/appStore'
import { uploadFile } from './objectStorage'

const MINUTE = 60_000

vi.hoisted(() => vi.stubGlobal('window', { profiles: { accessKeyId: 'key', secretAccessKey: 'secret' } }))

afterEach(() => vi.useRealTimers())

// S3 rejects requests that were signed more than 15 minutes away from its own time.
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

test.each([
  ['is signed and sent again', 0, 2],
  ['is never sent again after the device has slept', 8 * 60 * MINUTE, 1],
])('a write that the storage refuses for its date %s', async (_, sleepMs, sent) => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const storage = vi.fn(async () => {
    vi.setSystemTime(Date.now() + sleepMs)
    const body = `<Error><ServerTime>${new Date().toISOString()}</ServerTime></Error>`
    return storage.mock.calls.length > 1 ? new Response('') : new Response(body, { status: 403 })
  })
  vi.stubGlobal('fetch', storage)
  const isWritten = await uploadFile('profiles_v2.json', {}, 'ann').then(
    () => true,
    () => false,
  )
  expect([storage.mock.calls.length, isWritten]).toEqual([sent, sent === 2])
})

test('a write counts as failed if the response reports that, even with the status 200', async () => {
  vi.stubGlobal('fetch', async () => Response.json({ success: false }))
  await expect(uploadFile('profiles_v2.json', {}, 'ann')).rejects.toThrow('PUT failed')
})
