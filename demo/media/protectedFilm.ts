// A film that needs a DRM licence, and its licence server. It uses clear keys, which also work in browsers without a
// vendor's DRM module.

import { readFileInFolder } from '../files'
import { type DemoRoute, json, mimeTypeOf, textResponse } from '../http'
import { CLIPS_FOLDER } from './segments'

const KEY_ID = 'velqora-demo-kid'
const KEY = 'velqora-demo-key'

/** Part of a subscriber's product file, and required by the licence server. */
export const LICENCE_PROOF = 'demo-subscriber'

export const protectedFilmAddress = (origin: string) => `${origin}/media/protected/manifest.mpd`

const base64url = (text: string) => Buffer.from(text).toString('base64url')
const licence = () => json({ type: 'temporary', keys: [{ kty: 'oct', kid: base64url(KEY_ID), k: base64url(KEY) }] })

export const protectedFilmRoutes: DemoRoute[] = [
  {
    path: /^\/media\/protected\/(\w+\.\w+)$/,
    async respond(_, name = '') {
      const body = await readFileInFolder(CLIPS_FOLDER, `protected/${name}`)
      return body && { type: mimeTypeOf(name), body }
    },
  },
  {
    method: 'POST',
    path: /^\/drm\/widevine$/,
    respond: ({ headers }) =>
      headers['x-keyos-authorization'] === LICENCE_PROOF ? licence() : textResponse(403, 'No licence'),
  },
  { method: 'POST', path: /^\/drm\/licenseServer\/widevine\/v1\/\w+\/license$/, respond: licence },
]
