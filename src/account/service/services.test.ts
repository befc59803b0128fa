import { afterEach, expect, test, vi } from 'vitest'
import { appStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import { chooseService } from './services'
import { abandonSignIn } from './signIn/signInNumber'

afterEach(() => vi.unstubAllGlobals())

const HOST = {
  client: 'Host',
  branding: { appid: 'one' },
  settings: { nested_apps: [{ appid: 'two', packageid: 'com.two' }, { appid: 'bare' }] },
}

async function choose(appId: string, status = 200, whileLoading = () => {}) {
  vi.stubGlobal('fetch', async () => {
    whileLoading()
    return Response.json({ client: 'Two' }, { status })
  })
  appStore.getState().setApplication(HOST)
  authStore.setState({ appId: '', orginalPackageId: '' })
  const isOpen = await chooseService(appId)
  const { appId: chosen, orginalPackageId } = authStore.getState()
  return [isOpen, appStore.getState().application.client, chosen, orginalPackageId]
}

test.each([
  ['one', 200, [true, 'Host', 'one', '']],
  ['two', 200, [true, 'Two', 'two', 'com.velqora.apps']],
  ['two', 500, [false, 'Host', '', '']],
  ['Two', 200, [false, 'Host', '', '']],
  ['bare', 200, [false, 'Host', '', '']],
])('the service %s, whose descriptor answers %i', async (appId, status, outcome) => {
  expect(await choose(appId, status)).toEqual(outcome)
})

test('a viewer who has left the choice gets no service', async () => {
  expect(await choose('two', 200, abandonSignIn)).toEqual([false, 'Host', '', ''])
})
