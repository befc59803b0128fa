import { afterEach, expect, test, vi } from 'vitest'
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { retrieveJson, storeJson } from '../../base/app/stores/jsonStorage'
import { profileStore } from '../../base/app/stores/profileStore'
import { inMemoryLocalStorage } from '../../base/host/stored/localStorage.fixture'
import { registerAdapters } from '../content/adapters/registerAdapters'
import { getOwner, setOwner } from '../profiles/owner'
import { allPendingChanges, savePendingChange } from '../profiles/sync/pendingChanges'
import { deleteAccount } from './deleteAccount'

const TASTE = [{ name: 'Drama', count: 3 }]

afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test.each([
  ['refuses the deletion, the device keeps the account', { success: false }, 'error', TASTE, 'mia'],
  ['confirms the deletion, the device forgets the account', { success: 1 }, undefined, undefined, ''],
])('when the operator %s', async (_, response, outcome, taste, userId) => {
  registerAdapters()
  vi.stubGlobal('window', { localStorage: inMemoryLocalStorage() })
  vi.stubGlobal('fetch', async (address: string) =>
    address.includes('/register/delete') ? Response.json(response) : new Response('', { status: 404 }),
  )
  setOwner('mia')
  authStore.setState({ userId: 'mia', pass: 'demo' })
  profileStore.getState().setAllProfiles({ profiles: [{ id: 'p1' }], devices: [] })
  await storeJson('recommendations_Movies_p1', TASTE)

  expect(await deleteAccount()).toBe(outcome)
  expect(authStore.getState().userId).toBe(userId)
  await vi.waitFor(async () => expect(await retrieveJson('recommendations_Movies_p1')).toEqual(taste))
})

test.each([
  ['the account is gone', undefined, 401, false],
  ['the password has been changed', 'error', 401, false, 301_000],
  ['the account is marked as deleted', undefined, { success: true, user: { deleted: true } }, true],
  ['the account still exists', 'error', { success: true, user: {} }, false],
  ['the service does not respond', 'error', 503, false],
])('after a deletion without a response, if %s, another attempt returns %s', async (...example) => {
  const [, outcome, found, marksDocument, later = 0] = example
  const documentRequests: string[] = []
  let login: unknown = { success: true, user: {} }
  let respondToDeletion = async () => Promise.reject<Response>(new Error('lost'))
  vi.stubGlobal('window', { localStorage: inMemoryLocalStorage() })
  vi.stubGlobal('fetch', async (address: string) => {
    if (address.includes('/register/delete')) return respondToDeletion()
    if (!address.endsWith('/auth/login')) {
      documentRequests.push(address)
      return new Response('', { status: 404 })
    }
    return typeof login === 'number' ? Response.json({}, { status: login }) : Response.json(login)
  })
  deviceStore.setState({ isConnectedToNetwork: true })
  setOwner('mia')
  authStore.setState({ userId: 'mia', pass: 'demo' })
  profileStore.getState().setAllProfiles({ profiles: [{ id: 'p1' }], devices: [] })
  expect(await deleteAccount()).toBe('error_network')
  login = found
  const now = performance.now()
  vi.spyOn(performance, 'now').mockImplementation(() => now + later)
  respondToDeletion = async () => Response.json({ success: false })
  expect(await deleteAccount()).toBe(outcome)
  expect([getOwner(), documentRequests.length > 0]).toEqual([outcome ? 'mia' : '', marksDocument])

  // After a refused deletion, refused credentials don't count as a deleted account.
  login = 401
  if (outcome) expect(await deleteAccount()).toBe('error')
})

test.each([
  ['another viewer', 'the operator responds', 'tom', 'films'],
  ['another viewer', 'the other devices are notified', 'tom', 'films'],
  ['the same name in another service', 'the operator responds', 'mia', 'sports'],
])('%s who signs in before %s stays signed in, and loses no data', async (_, moment, name, service) => {
  const signIn = (userId: string, service: string) => {
    appStore.getState().setApplication({ branding: { service } })
    setOwner(userId)
    authStore.setState({ userId, pass: 'demo' })
  }
  const isEarly = moment === 'the operator responds'
  const documentRequests: string[] = []
  vi.stubGlobal('window', { localStorage: inMemoryLocalStorage() })
  vi.stubGlobal('fetch', async (address: string) => {
    if (address.endsWith('/auth/login')) return Response.json({ success: true, user: {} })
    const isDeletion = address.includes('/register/delete')
    if (!isDeletion) documentRequests.push(address)
    if (isDeletion === isEarly) {
      signIn(name, service)
      savePendingChange({ owner: name, profileId: 'p9' }, { kind: 'begun' })
    }
    return isDeletion ? Response.json({ success: 1 }) : new Response('', { status: 404 })
  })
  deviceStore.setState({ isConnectedToNetwork: true })
  signIn('mia', 'films')
  profileStore.getState().setAllProfiles({ profiles: [{ id: 'p1' }], devices: [] })

  expect(await deleteAccount()).toBeUndefined()
  expect([getOwner(), authStore.getState().userId, documentRequests.length === 0]).toEqual([name, name, isEarly])
  expect(allPendingChanges()).toContainEqual(expect.objectContaining({ owner: name, profileId: 'p9' }))
})
