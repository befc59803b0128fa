import { afterAll, expect, test, vi } from 'vitest'
import { startBuild } from '../../../app/deployment/build.fixture'
import { RNVideoPlayer } from './RNVideoPlayer'
import { TheoPlayer } from './TheoPlayer'

afterAll(() => void vi.unstubAllGlobals())

const irdeto = { supplier: 'irdeto', accountId: 'a', certificateUrlIrdeto: '/widevine.cer' }

test.each([
  [TheoPlayer, '/widevine.cer'],
  [RNVideoPlayer, undefined],
])("each engine asks for Irdeto's licence, and one for its certificate: %o", (engine, certificateUrl) => {
  const { face } = engine({ stream: undefined }).props
  const { contentProtection } = face.sourceOf(
    { url: '/a', type: '', contentType: 'Movies', drm: irdeto },
    undefined,
    {},
  )
  expect(contentProtection).toMatchObject({ licenseUrl: expect.stringContaining('/widevine/v1/a/license') })
  expect(contentProtection.certificateUrl).toBe(certificateUrl)
})

test.each([
  ["an iPhone's Safari", { isPwa: true, deviceOs: 'iOS', model: 'Safari' }, 'com.apple.fps'],
  ['an application that an iPhone has installed', { isPwa: true, deviceOs: 'iOS', model: 'Mozilla' }, 'com.apple.fps'],
  ["an iPad's Chrome", { isPwaTablet: true, deviceOs: 'macOS', model: 'Google Chrome' }, 'com.apple.fps'],
  ["a Mac's Chrome", { deviceOs: 'macOS', model: 'Google Chrome' }, 'com.widevine.alpha'],
])('%s asks for the licence that it can use', async (_, device, keySystem) => {
  startBuild('web')
  const { deviceStore } = await import('../../../app/stores/deviceStore')
  const { contentProtectionOf } = await import('./contentProtection')
  deviceStore.setState(device)
  expect(contentProtectionOf({ supplier: 'buydrm' })).toMatchObject({ keySystem })
})
