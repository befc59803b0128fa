import { expect, test } from 'vitest'
import { RNVideoPlayer } from './RNVideoPlayer'
import { TheoPlayer } from './TheoPlayer'

const irdeto = { supplier: 'irdeto', accountId: 'a', certificateUrlIrdeto: '/widevine.cer' }

test.each([
  [TheoPlayer, '/widevine.cer'],
  [RNVideoPlayer, undefined],
])('with Irdeto, %o requests a licence and the certificate %s', (engine, certificateUrl) => {
  const { adapter } = engine({ stream: undefined }).props
  const { contentProtection } = adapter.sourceOf(
    { url: '/a', type: '', contentType: 'Movies', drm: irdeto },
    undefined,
    {},
  )
  expect(contentProtection).toMatchObject({ licenseUrl: expect.stringContaining('/widevine/v1/a/license') })
  expect(contentProtection.certificateUrl).toBe(certificateUrl)
})
