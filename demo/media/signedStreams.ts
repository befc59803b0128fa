// Streams that require a token. It is valid for one folder, for the viewer's IP address, and for a limited time.
import { createHmac } from 'node:crypto'
import { type DemoRequest, type DemoRoute, textResponse } from '../http'

export const VIEWER_IP = '203.0.113.7'

const KEYS = { ak: 'demo-edge-key', fl: 'demo-channel-key', akl: 'demo-older-key' }
const FLAGS = { ak: 'akamai_token', fl: 'flussonic_token', akl: 'legacy_token' }

export type TokenScheme = keyof typeof KEYS

const halvesSwapped = (key: string) => key.slice(Math.ceil(key.length / 2)) + key.slice(0, Math.ceil(key.length / 2))

/** Product files contain the keys with their halves swapped. */
export const productTokenKeys = { ak: halvesSwapped(KEYS.ak), fl: halvesSwapped(KEYS.fl), akl: halvesSwapped(KEYS.akl) }

export const signedStreamAddress = (url: string, scheme: TokenScheme | undefined) =>
  scheme ? url.replace('/media/', `/media/signed/${scheme}/`) : url

export const securityFields = (scheme: TokenScheme | undefined, isLicensed = false) => ({
  ...Object.fromEntries(Object.entries(FLAGS).map(([name, flag]) => [flag, name === scheme])),
  drm: { drm_enabled: isLicensed, drm_type: isLicensed ? 'buydrm' : '' },
})

/** Returns the request's token if it is valid. An extension such as ".mp3" may follow it. */
function validToken({ path, query }: DemoRequest, scheme: TokenScheme): string | undefined {
  const [, token, expiry = '', digest] = /^((\d+)-([0-9a-f]{64}))(\.\w+)?$/.exec(query.get('token') ?? '') ?? []
  // Encoded as in the URL, from which the application computes the token.
  const folder = encodeURI(path.slice(0, path.lastIndexOf('/') + 1))
  const expected = createHmac('sha256', KEYS[scheme]).update(`${folder}${expiry}${VIEWER_IP}`).digest('hex')
  return digest === expected && Number(expiry) > Date.now() / 1000 ? token : undefined
}

/** Checks the token of a request, which the route without `signed` in its path then handles. */
export const signedStreamRoute = (unprotectedRoutes: readonly DemoRoute[]): DemoRoute => ({
  path: /^\/media\/signed\/(ak|fl|akl)(\/.+\.(?:m3u8|mpd|mp3))$/,
  async respond(request, scheme, rest) {
    const token = validToken(request, scheme as TokenScheme)
    if (!token) return textResponse(403, 'No valid token')
    for (const route of unprotectedRoutes) {
      const [found, ...parts] = route.path.exec(`/media${rest}`) ?? []
      const response = found && (await route.respond(request, ...parts))
      if (response && rest?.endsWith('.mp3')) return response
      // The playlists that this one refers to need the token too.
      if (response) return { ...response, body: String(response.body).replaceAll('.m3u8', `.m3u8?token=${token}`) }
    }
    return undefined
  },
})
