// The stream of an episode, and the data about it in reports.
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import type { ReportContent } from '../../../services/diagnostics/reports/Reporting'
import { ContentType, MainType } from '../../../services/diagnostics/reports/reportTypes'
import { offlineStreamOf } from '../../../services/downloads/cachedItems'
import { getOnDemandUrl } from '../../../services/player/addresses/platformStream'
import { getStreamTypeCasting } from '../../../services/player/addresses/streamType'
import { providerOf } from '../../../services/player/engine/metadata'
import type { StreamSource } from '../../../services/player/engine/streamSource'
import type { Reel, ReelEpisode } from '../../../services/verticals/reel'

const REPORT_IMAGE_SIZE = { width: 512, height: 512 }

/** `startAt` is in seconds. */
export function buildVerticalsStream({ _id, streams }: ReelEpisode, startAt = 0): StreamSource {
  const options = { contentType: 'Verticals', ...(startAt > 0 && { progress: startAt }) }
  const copy = offlineStreamOf(_id)
  if (copy) return { ...copy, ...options, drm: {} }
  const url = getOnDemandUrl(streams)
  return { url, type: getStreamTypeCasting(url), ...options }
}

export function buildVerticalsContent(reel: Reel, episode: ReelEpisode): ReportContent {
  const { _id, name = '', images, tags } = reel
  const imageUrl = episode.images?.widescreen || images?.widescreen
  return {
    contentType: ContentType.EPISODE,
    mainType: MainType.VERTICALS,
    id: _id,
    name,
    subname: episode.name ?? '',
    image: getCorrectStoragePrefix({ imageUrl, ...REPORT_IMAGE_SIZE, contentType: 'Verticals' }),
    provider: providerOf(reel),
    tags,
  }
}
