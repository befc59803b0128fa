// What the engine of an episode plays, and what reports call it.
import { getCorrectStoragePrefix } from '../../app/items/storagePrefix'
import type { ReportContent } from '../../diagnostics/service/reports/Reporting'
import { ContentType, MainType } from '../../diagnostics/service/reports/reportTypes'
import { offlineStreamOf } from '../../downloads/service/cachedItems'
import { getOnDemandUrl } from '../../player/service/addresses/platformStream'
import { getStreamTypeCasting } from '../../player/service/addresses/streamType'
import { providerOf } from '../../player/service/engine/metadata'
import type { StreamSource } from '../../player/service/engine/streamSource'
import type { Reel, ReelEpisode } from '../service/reel'

const PICTURE = { width: 512, height: 512 }

/** What the device holds plays from there. `startAt`: in seconds. */
export function buildVerticalsStream({ _id, streams }: ReelEpisode, startAt = 0): StreamSource {
  const place = { contentType: 'Verticals', ...(startAt > 0 && { progress: startAt }) }
  const copy = offlineStreamOf(_id)
  if (copy) return { ...copy, ...place, drm: {} }
  const url = getOnDemandUrl(streams)
  return { url, type: getStreamTypeCasting(url), ...place }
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
    image: getCorrectStoragePrefix({ imageUrl, ...PICTURE, contentType: 'Verticals' }),
    provider: providerOf(reel),
    tags,
  }
}
