// What a screen hands to the player.
import type { PlayerMetadata } from './metadata'
import type { StreamTracks } from './sideLoadedTracks'

export type DrmConfig = {
  supplier?: string
  headers?: { customData?: string }
  licenseServer?: string
  licenseServerApple?: string
  certificate_url_fairplay?: string
  /** Irdeto, as the product names it. */
  accountId?: string
  certificateUrlIrdeto?: string
  /** Irdeto, as it was looked up for a title. */
  drmLicenseServerUrl?: string
  drmCertificateUrl?: string
}

/** A new record is a new start. */
export type StreamSource = {
  url: string
  /** The MIME type. */
  type: string
  /** Such as "Movies", "Channels" or "CatchupTV". */
  contentType: string
  /** The ad tag, or the empty text. Absent: no ad is due, not even the item's own. */
  vast?: string
  /** Only the address is new: it is still the viewing before it. */
  isRenewed?: boolean
  lowLatencyMode?: boolean
  /** Where it starts, in seconds; of a programme, since its start. Absent: the beginning, or the live edge. */
  progress?: number
  /** The files that another host has beside its stream. */
  external?: StreamTracks
  /** Absent: that of the player store. */
  drm?: DrmConfig
  /** Absent: that of the item which the type's navigation state holds. */
  metadata?: PlayerMetadata
}

/** Whether it is a copy that was downloaded. */
export const isOnDevice = ({ url }: Pick<StreamSource, 'url'>): boolean => /^(offline|blob):/.test(url)
