// A film that plays only with a licence, and the licence server. Browsers without a vendor's module have clear keys.
//
// The files in clips/protected were made from two of the clips with the npm package shaka-packager:
//   --enable_raw_key_encryption --keys key_id=<KEY_ID>:key=<KEY> (both in hex) --protection_scheme cenc
//   --protection_systems CommonSystem --clear_lead 0 --segment_duration 4

import { readFileInFolder } from '../files'
import { type DemoRoute, json, mimeTypeOf, textResponse } from '../http'
import { CLIPS_FOLDER } from './segments'

const KEY_ID = 'velqora-demo-kid'
const KEY = 'velqora-demo-key'

/** What a subscriber's product carries to prove its right to a licence. */
export const LICENCE_PROOF = 'demo-subscriber'

export const protectedFilmAddress = (origin: string) => `${origin}/media/protected/manifest.mpd`

const base64url = (text: string) => Buffer.from(text).toString('base64url')
const licence = () => json({ type: 'temporary', keys: [{ kty: 'oct', kid: base64url(KEY_ID), k: base64url(KEY) }] })

export const protectedFilmRoutes: DemoRoute[] = [
  {
    path: /^\/media\/protected\/(\w+\.\w+)$/,
    async answer(_, name = '') {
      const body = await readFileInFolder(CLIPS_FOLDER, `protected/${name}`)
      return body && { type: mimeTypeOf(name), body }
    },
  },
  {
    method: 'POST',
    path: /^\/drm\/widevine$/,
    answer: ({ headers }) =>
      headers['x-keyos-authorization'] === LICENCE_PROOF ? licence() : textResponse(403, 'No licence'),
  },
  { method: 'POST', path: /^\/drm\/licenseServer\/widevine\/v1\/\w+\/license$/, answer: licence },
]
