// Describes a stream for the players.
import type { PlayerMetadata } from './metadata'
import type { StreamTracks } from './sideLoadedTracks'

export type DrmConfig = {
  supplier?: string
  headers?: { customData?: string }
  licenseServer?: string
  licenseServerApple?: string
  certificate_url_fairplay?: string
  /** Irdeto's account, from the viewer's product. */
  accountId?: string
  certificateUrlIrdeto?: string
  /** If set, these addresses replace the usual ones of Irdeto. */
  drmLicenseServerUrl?: string
  drmCertificateUrl?: string
}

/** Playback starts again if the player gets a new object, even with the same values. */
export type StreamSource = {
  url: string
  /** The MIME type. */
  type: string
  /** Such as "Movies", "Channels" or "CatchupTV". */
  contentType: string
  /** The operator's ad tag. If it is empty, only the item's own ads play; if it is undefined, none do. */
  vast?: string
  lowLatencyMode?: boolean
  /** The start position in seconds. */
  progress?: number
  /** The subtitle and thumbnail files of the external video service that hosts the title. */
  external?: StreamTracks
  /** By default, the DRM settings in the player store. */
  drm?: DrmConfig
  /** By default, the metadata of the item in the type's navigation state. */
  metadata?: PlayerMetadata
}

/** Whether the stream is a downloaded copy. */
export const isOnDevice = ({ url }: Pick<StreamSource, 'url'>): boolean => /^(offline|blob):/.test(url)
