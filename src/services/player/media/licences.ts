// Configures how the streaming library requests DRM licences.
import type shaka from 'shaka-player/dist/shaka-player.compiled-es2021'
import { debugSwitches } from '../../../base/app/deployment/debugSwitches'
import { FAIRPLAY } from '../../../base/host/capabilities'
import { drmProbe, probeUrl } from '../diagnostics/drmProbe'
import type { ContentProtection } from './mediaTypes'

export function drmSettings(protection: ContentProtection | undefined): object {
  if (!protection) return {}
  const { keySystem, licenseUrl, certificateUrl = '', headers = {} } = protection
  return {
    servers: { [keySystem]: licenseUrl },
    preferredKeySystems: [keySystem],
    advanced: { [keySystem]: { serverCertificateUri: certificateUrl, headers } },
  }
}

/** The content id is in the playlist's key address, such as "skd://id", or else in the stream's initialisation data. */
const contentIdOf = ({ drmInfo, initData }: shaka.extern.Request, { defaultGetContentId }: typeof shaka.drm.FairPlay) =>
  [...(drmInfo?.keySystemUris ?? [])][0]?.replace(/^skd:\/\//, '') ?? defaultGetContentId(initData!)

/** Adapts the licence requests to FairPlay's server, which expects a form and responds with text. */
export function configureFairPlay(library: typeof shaka, player: shaka.Player): void {
  const network = player.getNetworkingEngine()
  const { FairPlay } = library.drm
  traceLicences(library, player)
  const isLicence = (type: number) =>
    type === library.net.NetworkingEngine.RequestType.LICENSE && player.keySystem() === FAIRPLAY
  network?.registerRequestFilter((type, request) => {
    if (!isLicence(type) || !request.body || !request.initData) return
    const spc = library.util.Uint8ArrayUtils.toStandardBase64(request.body)
    request.headers['Content-Type'] = 'application/x-www-form-urlencoded'
    request.body = library.util.StringUtils.toUTF8(`spc=${spc}&assetId=${contentIdOf(request, FairPlay)}`)
  })
  network?.registerResponseFilter((type, response, context) => {
    if (isLicence(type)) FairPlay.commonFairPlayResponse(type, response, context)
  })
}

/** Logs DRM requests and their responses, for developers. */
function traceLicences(library: typeof shaka, player: shaka.Player): void {
  if (!debugSwitches().drm) return
  const { LICENSE, SERVER_CERTIFICATE } = library.net.NetworkingEngine.RequestType
  const names = new Map([
    [LICENSE, 'License'],
    [SERVER_CERTIFICATE, 'Certificate'],
  ])
  const tagOf = (event: string) => `${player.keySystem() === FAIRPLAY ? 'fairplay' : 'widevine'}:on${event}`
  const network = player.getNetworkingEngine()
  network?.registerRequestFilter((type, { uris, body }) => {
    const name = names.get(type)
    if (name) drmProbe(tagOf(`${name}Request`), () => ({ requestUrl: probeUrl(uris[0]), bodyLength: body?.byteLength }))
  })
  network?.registerResponseFilter((type, { status, data }) => {
    const name = names.get(type)
    if (name) drmProbe(tagOf(`${name}Response`), () => ({ status, bodyLength: data?.byteLength }))
  })
}
