// Passes the product's settings for protected streams on to the players: DRM servers and token keys.
import { authStore } from '../../../base/app/stores/authStore'
import { playerStore } from '../../../base/app/stores/playerStore'
import type { ProductFile } from '../../../base/schemas/product'

export function applyStreamSecurity({ buydrm, irdeto, token }: NonNullable<ProductFile['sec']>): void {
  if (irdeto) {
    playerStore.setState({ drm: { certificateUrlIrdeto: irdeto.license_url_widevine, accountId: irdeto.account_id } })
  } else if (buydrm) {
    const { license_url_widevine, license_url_fairplay, certificate_url_fairplay } = buydrm
    playerStore.setState({
      drm: { licenseServer: license_url_widevine, licenseServerApple: license_url_fairplay, certificate_url_fairplay },
    })
  }
  if (token) authStore.setState({ tk: { ak: keyOf(token.ak), fl: keyOf(token.fl), akl: keyOf(token.akl) } })
}

// Keys are stored with their halves swapped.
function keyOf(stored: string | null | undefined): string {
  if (!stored) return ''
  const half = Math.floor(stored.length / 2)
  return stored.slice(half) + stored.slice(0, half)
}
