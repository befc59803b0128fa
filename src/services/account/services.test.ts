import { afterEach, expect, test, vi } from 'vitest'
import { addresses } from '../../base/app/deployment/globals'
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { chooseService, loadWebshopCart, refreshDeploymentDescriptor, returnToDeploymentDescriptor } from './services'
import { abandonSignIn } from './signIn/signInGuard'

vi.mock('../../base/app/deployment/globals', async importOriginal => {
  const globals = await importOriginal<typeof import('../../base/app/deployment/globals')>()
  return { ...globals, getGlobals: () => ({ ...globals.getGlobals(), AppPackageID: 'com.host' }) }
})

afterEach(() => vi.unstubAllGlobals())

const HOST = {
  client: 'Host',
  branding: { appid: 'one' },
  settings: { nested_apps: [{ appid: 'two', packageid: 'com.two' }, { appid: 'bare' }] },
}

async function choose(appId: string, status = 200, whileLoading = () => {}) {
  vi.stubGlobal('fetch', async () => {
    whileLoading()
    return Response.json({ client: 'Two', branding: { appid: 'two' } }, { status })
  })
  appStore.getState().setApplication(HOST)
  authStore.setState({ appId: '', orginalPackageId: '' })
  const isOpen = await chooseService(appId)
  const { appId: chosen, orginalPackageId } = authStore.getState()
  return [isOpen, appStore.getState().application.client, chosen, orginalPackageId]
}

test.each([
  ['one', 200, [true, 'Host', 'one', '']],
  ['two', 200, [true, 'Two', 'two', 'com.host']],
  ['two', 500, [false, 'Host', '', '']],
  ['Two', 200, [false, 'Host', '', '']],
  ['bare', 200, [false, 'Host', '', '']],
])('choosing the service %s, whose descriptor has the status %i', async (appId, status, outcome) => {
  expect(await choose(appId, status)).toEqual(outcome)
})

test('a service is not opened if the viewer has left the page meanwhile', async () => {
  expect(await choose('two', 200, abandonSignIn)).toEqual([false, 'Host', '', ''])
})

test('a service does not show the FAQ of the previous one', async () => {
  const faq = () => appStore.getState().faqCache.categories
  appStore.setState({ faqCache: { language: 'English', categories: [] } })
  await choose('one')
  expect(faq()).toEqual([])
  await choose('two')
  expect(faq()).toBeNull()
})

test("a service that was left while the deployment's own descriptor was unavailable can be chosen again, and left", async () => {
  await choose('two')
  vi.stubGlobal('fetch', async () => new Response('', { status: 503 }))
  await returnToDeploymentDescriptor()
  expect(authStore.getState().appId).toBe('')

  vi.stubGlobal('fetch', async () => Response.json(HOST))
  const client = () => appStore.getState().application.client
  expect(await chooseService('two')).toBe(true)
  await refreshDeploymentDescriptor()
  expect(client()).toBe('Two')
  await returnToDeploymentDescriptor()
  expect([client(), authStore.getState().orginalPackageId]).toEqual(['Host', ''])
})

test.each([
  ['https://{bucket}.test/', ['https://host-main-one.test/carts/7_cart.json']],
  ['', []],
])('with the bucket "%s", the cart of the web shop is requested at %j', async (cartBucket, requested) => {
  const fetch = vi.fn(async (_address: string) => new Response('', { status: 404 }))
  vi.stubGlobal('fetch', fetch)
  Object.assign(addresses(), { cartBucket })
  deviceStore.setState({ isConnectedToNetwork: true })
  const shop = { deployment: 'Main', branding: { service: 'One' }, settings: { webshop_id: '7' } }
  appStore.getState().setApplication({ ...HOST, ...shop })
  await loadWebshopCart()
  expect(fetch.mock.calls.map(([address]) => address)).toEqual(requested)
})
