import { appStore } from '../../../base/app/stores/appStore'
import { drmProbe } from '../diagnostics/drmProbe'
import type { DrmConfig } from '../engine/streamSource'
import type { StreamSecurity } from './streamToken'

/** The licence settings of a protected item, from the viewer's product. */
export function getDrm({ security }: { security?: StreamSecurity }): DrmConfig | null {
  const { buydrm, irdeto } = appStore.getState().product?.sec ?? {}
  drmProbe('content:getDrm', () => ({ drmEnabled: security?.drm?.drm_enabled, drmType: security?.drm?.drm_type }))
  if (!security?.drm?.drm_enabled) return null
  switch (security.drm.drm_type) {
    case 'irdeto':
      return { supplier: 'irdeto', accountId: irdeto?.account_id, certificateUrlIrdeto: irdeto?.license_url_widevine }
    case 'buydrm':
      return {
        supplier: 'buydrm',
        headers: { customData: buydrm?.custom_data },
        licenseServer: buydrm?.license_url_widevine,
        licenseServerApple: buydrm?.license_url_fairplay,
        certificate_url_fairplay: buydrm?.certificate_url_fairplay,
      }
    default:
      return null
  }
}
