import { afterEach, expect, test, vi } from 'vitest'
import { appStore } from '../../base/app/stores/appStore'
import { getUpdateNotice } from './updateNotice'

afterEach(() => void vi.unstubAllGlobals())

const USUAL = { title: 'App Update available, your TV Application just got better', sub: 'Ready to install' }

test.each([
  ['{"title":"New","sub":"Now"}', 200, { title: 'New', sub: 'Now' }],
  ['{"title":5}', 200, USUAL],
  ['false', 200, USUAL],
  ['null', 200, undefined],
  ['Not found', 200, undefined],
  ['{"message":"Not found"}', 404, undefined],
])('the notice file %s with the status %i returns %o', async (body, status, expected) => {
  const requests: string[] = []
  vi.stubGlobal('fetch', async (address: string) => {
    requests.push(address)
    return new Response(body, { status })
  })
  appStore.setState({
    application: { client: 'Demo', deployment: 'Main', storage: { deployment: { region: 'eu' } } } as never,
  })
  expect(await getUpdateNotice()).toEqual(expected)
  expect(requests).toEqual(['/eu/demo-main/Demo/Main/messages/0_ota.json'])
})
