import { contentStore } from '../../../base/app/stores/contentStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { EpgProgram } from '../../../base/schemas/epg'
import { findChild } from '../../../services/content/playback/watchingEntries'
import { type FastParams, getStreamParams } from '../../../services/player/addresses/fastParams'
import { getOnDemandUrl } from '../../../services/player/addresses/platformStream'
import type { StreamSource } from '../../../services/player/engine/streamSource'
import { closedGateOf } from '../../../services/player/titles/gates'
import { streamWithoutAds } from '../../../services/player/titles/titleStream'
import type { PlayableUnit, VideoTitle } from '../../../services/player/titles/videoTitle'
import { watchingStatus } from '../../../services/profiles/lists/watchings'
import { isLockedForProfile } from '../../../services/profiles/parentalLock'

/** "locked": the channel needs the parental code. */
export type PreviewSource = StreamSource | 'locked' | undefined

export async function resolvePreviewSource(item: ContentItem, program?: EpgProgram): Promise<PreviewSource> {
  if (item._contentType === 'Channels' && isLockedForProfile(item, program)) return 'locked'
  const title = previewedTitle(item)
  const stream = title && !closedGateOf(title) && (await streamWithoutAds(title))
  if (!stream) return undefined
  const { type } = title
  const params = (item.streams as { params?: FastParams } | undefined)?.params
  const hasParams = type === 'Channels' || type === 'Courses'
  const url = hasParams ? getStreamParams(stream.url, item.name ?? '', item._id, type, params) : stream.url
  return { ...stream, url, progress: savedPosition(title) }
}

/** A film or its trailer, played from the beginning. */
export async function resolveMoviePreviewSource(item: ContentItem): Promise<PreviewSource> {
  const source = item._contentType === 'Movies' && (await resolvePreviewSource(item))
  return typeof source === 'object' ? { ...source, progress: undefined } : undefined
}

function previewedTitle(item: ContentItem): VideoTitle | undefined {
  const unit = item as PlayableUnit
  const type = item._contentType
  if (type === 'Channels') return { type, item, unit }
  if (type === 'Series') return { type, item, unit, isTrailer: true }
  if (type === 'Movies') return { type, item, unit, isTrailer: getOnDemandUrl(unit.streams, 'trailer') !== '' }
  const { item: course, subItem: lesson } = contentStore.getState().courseNav
  return type === 'Courses' && lesson && course?._id === item._id
    ? { type, item, unit: lesson as PlayableUnit }
    : undefined
}

/** The saved position of a title doesn't apply to its trailer. */
function savedPosition({ type, item, unit, isTrailer }: VideoTitle): number | undefined {
  if (isTrailer || type === 'Channels') return undefined
  if (type === 'Courses') {
    const course = profileStore.getState().currentProfile.watchings?.courses?.find(({ _id }) => _id === item._id)
    return Number(findChild(course, unit._id)?.position) || 0
  }
  const film = watchingStatus(item)
  return Number(film?.kind === 'scalar' && film.progress?.position) || 0
}
