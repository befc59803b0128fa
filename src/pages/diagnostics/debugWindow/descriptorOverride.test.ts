import { beforeEach, expect, test, vi } from 'vitest'

const storage = vi.hoisted(() => new Map<string, string>())
vi.mock('../../../base/host/stored/storage', () => ({
  keyValueStorage: {
    get: async (key: string) => storage.get(key),
    set: async (key: string, text: string) => void storage.set(key, text),
    remove: async (key: string) => void storage.delete(key),
  },
}))

import { appStore, overrideDescriptors } from '../../../base/app/stores/appStore'
import { retrieveJson, storeJson } from '../../../base/app/stores/jsonStorage'
import { applyDescriptorOverride, saveDescriptorOverride } from './descriptorOverride'

const live = {
  updatedAt: '2026-03-01',
  branding: { packageid: 'com.example' },
  authentication: { idp: { evergent: { salt: 'secret' } } },
  navigators: { television: { type: 'Drawer' } },
  screens: [],
}
const navigatorType = () => appStore.getState().application.navigators?.television?.type

beforeEach(async () => {
  storage.clear()
  overrideDescriptors(descriptor => descriptor)
  appStore.getState().setApplication(live)
  const { application } = appStore.getState()
  await saveDescriptorOverride({
    ...application,
    navigators: { television: { type: 'Left Menu' } },
  } as typeof application)
  // Simulates a restart.
  overrideDescriptors(descriptor => descriptor)
})

test("changes survive a restart and a refreshed descriptor, and are stored without the descriptor's secrets", async () => {
  expect(JSON.stringify([...storage])).not.toContain('secret')
  await applyDescriptorOverride()
  appStore.getState().setApplication(live)
  expect(navigatorType()).toBe('Left Menu')
  expect(appStore.getState().application.authentication?.idp?.evergent).toMatchObject({ salt: 'secret' })
})

test.each([
  ['a newer descriptor deletes the changes', { updatedAt: '2026-04-01' }, false],
  [
    'the descriptor of another package neither uses nor deletes the changes',
    { branding: { packageid: 'com.other' } },
    true,
  ],
])('%s', async (_, change, isStored) => {
  appStore.getState().setApplication({ ...live, ...change })
  await applyDescriptorOverride()
  expect(navigatorType()).toBe('Drawer')
  expect((await retrieveJson('debug_bundle_json')) !== undefined).toBe(isStored)
})

test('changes that an earlier version stored in the form of the operator still load', async () => {
  const screens = [{ type: 'Home', content: [{ square_rails: { type: 'Rails' } }] }]
  await storeJson('debug_bundle_json', { packageId: 'com.example', screens })
  await applyDescriptorOverride()
  expect(appStore.getState().application.screens).toEqual([
    { type: 'Home', content: [{ kind: 'square_rails', styling: { type: 'Rails' } }] },
  ])
})
