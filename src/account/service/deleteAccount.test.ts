import { afterEach, expect, test, vi } from 'vitest'
import { retrieveJson, storeJson } from '../../app/jsonStorage'
import { authStore } from '../../app/stores/authStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { profileStore } from '../../app/stores/profileStore'
import { registerAdapters } from '../../content/adapters/registerAdapters'
import { localStorageOf } from '../../host/stored/localStorage.fixture'
import { getOwner, setOwner } from '../../profiles/service/owner'
import { deleteAccount } from './deleteAccount'

const TASTE = [{ name: 'Drama', count: 3 }]

afterEach(() => void vi.unstubAllGlobals())

test.each([
  ['refuses', { success: false }, 'error', TASTE, 'mia'],
  ['agrees', { success: 1 }, undefined, undefined, ''],
])('when the operator %s, the device keeps what it should', async (_, reply, outcome, taste, userId) => {
  registerAdapters()
  vi.stubGlobal('window', { localStorage: localStorageOf() })
  vi.stubGlobal('fetch', async (address: string) =>
    address.includes('/register/delete') ? Response.json(reply) : new Response('', { status: 404 }),
  )
  setOwner('mia')
  authStore.setState({ userId: 'mia', pass: 'demo' })
  profileStore.getState().setAllProfiles({ profiles: [{ id: 'p1' }], devices: [] })
  await storeJson('recommendations_Movies_p1', TASTE)

  expect(await deleteAccount()).toBe(outcome)
  expect(authStore.getState().userId).toBe(userId)
  await vi.waitFor(async () => expect(await retrieveJson('recommendations_Movies_p1')).toEqual(taste))
})

test('whoever signs in while the other devices are being told stays signed in', async () => {
  const signIn = (userId: string) => {
    setOwner(userId)
    authStore.setState({ userId, pass: 'demo' })
  }
  vi.stubGlobal('window', { localStorage: localStorageOf() })
  vi.stubGlobal('fetch', async (address: string) => {
    if (address.includes('/register/delete')) return Response.json({ success: 1 })
    signIn('tom')
    return new Response('', { status: 404 })
  })
  deviceStore.setState({ isConnectedToNetwork: true })
  signIn('mia')
  profileStore.getState().setAllProfiles({ profiles: [{ id: 'p1' }], devices: [] })

  expect(await deleteAccount()).toBeUndefined()
  expect([getOwner(), authStore.getState().userId]).toEqual(['tom', 'tom'])
})
