import { expect, test, vi } from 'vitest'
import { authStore } from '../../base/app/stores/authStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { setOwner } from '../profiles/owner'
import { loadOnFirstConnection } from './firstConnection'
import { loadCatalogue } from './loadCatalogue'
import { getUserIp } from './signIn/signIn'
import { ACCEPTED, outage, refusal, requestRefusal } from './signIn/signInResult'
import { signOutAndRedirect } from './signOutFlow'

vi.mock('./signIn/signIn', () => ({ getUserIp: vi.fn() }))
vi.mock('./signOutFlow', () => ({ signOutAndRedirect: vi.fn() }))
vi.mock('./loadCatalogue', () => ({ loadCatalogue: vi.fn(async () => true) }))

async function connect(): Promise<void> {
  deviceStore.setState({ isConnectedToNetwork: false })
  deviceStore.setState({ isConnectedToNetwork: true })
  await new Promise(resolve => setTimeout(resolve))
}

test('a lost connection or a response of a gateway does not sign out, but a refusal of the account does', async () => {
  setOwner('ann')
  authStore.setState({ userId: 'ann', pass: 'geheim', user: null })
  loadOnFirstConnection()
  for (const failure of [outage('error_ipaddress'), outage('error_network'), requestRefusal('error_auth_unknown')]) {
    vi.mocked(getUserIp).mockResolvedValueOnce(failure)
    await connect()
  }
  expect(signOutAndRedirect).not.toHaveBeenCalled()
  // A refusal with the same error code: the account doesn't allow the device's network.
  vi.mocked(getUserIp).mockResolvedValueOnce(refusal('error_network'))
  await connect()
  expect(signOutAndRedirect).toHaveBeenCalledExactlyOnceWith(refusal('error_network').error)
})

test('an account that the browser has stored still loads its catalogue, once', async () => {
  setOwner('ann')
  authStore.setState({ userId: 'ann', pass: 'geheim', user: {} })
  vi.mocked(getUserIp).mockResolvedValue(ACCEPTED)
  loadOnFirstConnection()
  await connect()
  await connect()
  expect(loadCatalogue).toHaveBeenCalledOnce()
})
