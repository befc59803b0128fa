import { expect, test } from 'vitest'
import { addresses } from '../../../base/app/deployment/globals'
import { RNVideoPlayer } from './RNVideoPlayer'
import { TheoPlayer } from './TheoPlayer'

const irdeto = { supplier: 'irdeto', accountId: 'a', certificateUrlIrdeto: '/widevine.cer' }

Object.assign(addresses(), { licences: 'https://drm.test' })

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
  expect(contentProtection).toMatchObject({ licenseUrl: 'https://drm.test/licenseServer/widevine/v1/a/license' })
  expect(contentProtection.certificateUrl).toBe(certificateUrl)
})
