// The stream of an episode, and the data about it in reports.
import { getCorrectStoragePrefix } from '../../app/items/storagePrefix'
import type { ReportContent } from '../../diagnostics/service/reports/Reporting'
import { ContentType, MainType } from '../../diagnostics/service/reports/reportTypes'
import { offlineStreamOf } from '../../downloads/service/cachedItems'
import { getOnDemandUrl } from '../../player/service/addresses/platformStream'
import { getStreamTypeCasting } from '../../player/service/addresses/streamType'
import { providerOf } from '../../player/service/engine/metadata'
import type { StreamSource } from '../../player/service/engine/streamSource'
import type { Reel, ReelEpisode } from '../service/reel'

const REPORT_IMAGE_SIZE = { width: 512, height: 512 }

/** A downloaded episode plays from the device. `startAt` is in seconds. */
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
