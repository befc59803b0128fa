import { expect, test } from 'vitest'
import { RNVideoPlayer } from './RNVideoPlayer'
import { TheoPlayer } from './TheoPlayer'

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
