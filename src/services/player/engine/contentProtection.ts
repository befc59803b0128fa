// Chooses the key system and the licence server of a protected stream on this device.

import { config } from '../../../base/app/deployment/config'
import { addresses, joinUrl } from '../../../base/app/deployment/globals'
import { capabilities, FAIRPLAY, WIDEVINE } from '../../../base/host/capabilities'
import type { ContentProtection } from '../media/mediaTypes'
import type { DrmConfig } from './streamSource'

/** The demo configures the key system "org.w3.clearkey", as it has no Widevine licence server. */
const widevine = () => config('WidevineKeySystem') || WIDEVINE

export function contentProtectionOf(drm: DrmConfig | undefined): ContentProtection | undefined {
  if (drm?.supplier === 'irdeto') {
    const account = encodeURIComponent(drm.accountId ?? '')
    return {
      keySystem: widevine(),
      licenseUrl:
        drm.drmLicenseServerUrl || joinUrl(addresses().licences, `/licenseServer/widevine/v1/${account}/license`),
      certificateUrl: drm.drmCertificateUrl || drm.certificateUrlIrdeto,
    }
  }
  if (drm?.supplier !== 'buydrm') return undefined
  const headers = { 'x-keyos-authorization': drm.headers?.customData ?? '' }
  const { keySystem } = capabilities()
  if (keySystem === FAIRPLAY) {
    const { licenseServerApple = '', certificate_url_fairplay } = drm
    return { keySystem, licenseUrl: licenseServerApple, certificateUrl: certificate_url_fairplay, headers }
  }
  return { keySystem: widevine(), licenseUrl: drm.licenseServer ?? '', headers }
}
