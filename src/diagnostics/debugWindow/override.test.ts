/*
 * Checks how a tester's changes survive a restart, using the real application store and a map in
 * place of the device's storage. The setup saves an override and then takes its effect off the
 * descriptors, so each test starts with stored changes that aren't in force yet. The tests then
 * call applyOverride and read the navigator type from the store.
 */
import { beforeEach, expect, test, vi } from 'vitest'

/**
 * vi.mock is lifted above the imports, so the map its factory uses has to be lifted too.
 */
const kept = vi.hoisted(() => new Map<string, string>())
vi.mock('../../host/stored/storage', () => ({
  keyValueStorage: {
    get: async (key: string) => kept.get(key),
    set: async (key: string, text: string) => void kept.set(key, text),
    remove: async (key: string) => void kept.delete(key),
  },
}))

import { appStore, overrideDescriptors } from '../../app/stores/appStore'
import { retrieveJson } from '../../app/stores/jsonStorage'
import { applyOverride, saveOverride } from './override'

const live = {
  updatedAt: '2026-03-01',
  branding: { packageid: 'com.example' },
  authentication: { idp: { evergent: { salt: 'secret' } } },
  navigators: { television: { type: 'Drawer' } },
  screens: [],
}
const navigatorType = () => appStore.getState().application.navigators?.television?.type

beforeEach(async () => {
  kept.clear()
  overrideDescriptors(descriptor => descriptor)
  appStore.getState().setApplication(live)
  const { application } = appStore.getState()
  // Saving also lays the changes over descriptors at once, which is why the plain function is put
  // back afterwards.
  await saveOverride({ ...application, navigators: { television: { type: 'Left Menu' } } } as typeof application)
  // As after a restart.
  overrideDescriptors(descriptor => descriptor)
})

test('the changes outlast a start and a renewed descriptor, without the secrets of the descriptor', async () => {
  expect(JSON.stringify([...kept])).not.toContain('secret')
  await applyOverride()
  // The same descriptor comes again. Its date equals the override's, which doesn't count as older,
  // so "Left Menu" replaces "Drawer" once more.
  appStore.getState().setApplication(live)
  expect(navigatorType()).toBe('Left Menu')
  expect(appStore.getState().application.authentication?.idp?.evergent).toMatchObject({ salt: 'secret' })
})

// The override carries 2026-03-01 and com.example. A descriptor of 2026-04-01 for that package
// makes it outdated, and it is removed. For com.other the date isn't considered: the override has
// no effect but stays stored. The last column says whether it is still there.
test.each([
  ['a newer descriptor drops them', { updatedAt: '2026-04-01' }, false],
  ['another package leaves them alone', { branding: { packageid: 'com.other' } }, true],
])('%s', async (_, change, isKept) => {
  appStore.getState().setApplication({ ...live, ...change })
  await applyOverride()
  expect(navigatorType()).toBe('Drawer')
  expect((await retrieveJson('debug_bundle_json')) !== undefined).toBe(isKept)
})
