import { WATCHED_THRESHOLD } from '../../../base/app/constants'
import { formatDurationCompact, formatRemainingLabel, parseDurationToSeconds } from '../../../base/app/items/duration'
import { findTranslation } from '../../../base/app/items/itemNames'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { getTranslation } from '../../../base/app/texts/texts'
import { useAudioStore } from '../../../services/audio/audioStore'
import { getAudioTypeConfig } from '../../../services/audio/typeConfig'
import type { AudioUnit } from '../../../services/audio/types'
import { findChild } from '../../../services/content/playback/watchingEntries'
import { watchingStatus } from '../../../services/profiles/lists/watchings'

export type WithTranslations = Pick<AudioUnit, 'translations'> | null | undefined

export const getDescription = (item: WithTranslations): string => findTranslation(item?.translations)?.trim() ?? ''

export function watchedPercent(position: number, duration: number): number | null {
  if (!Number.isFinite(position) || !Number.isFinite(duration) || duration <= 0) return null
  const fraction = position / duration
  return fraction >= WATCHED_THRESHOLD ? 100 : Math.round(fraction * 100)
}

/** Progress in percent of a unit of the playing collection. */
export function useWatchedPercent(unitId: string | undefined): number | null {
  const _id = useAudioStore(state => state.contentState?.item?._id)
  const _contentType = useAudioStore(
    ({ type, contentState }) => type && getAudioTypeConfig(type, contentState).progressType,
  )
  return useProfileStore(() => {
    const child = findChild(watchingStatus({ _id, _contentType }), unitId ?? '')
    return child ? watchedPercent(Number(child.position), Number(child.duration)) : null
  })
}

/** The whole duration, or the remaining time of a unit that was started. Empty if the unit counts as watched. */
export function getDuration(progress: number | null, duration: number | string = ''): string {
  const total = parseDurationToSeconds(duration)
  if (progress === null) return formatDurationCompact(total)
  return progress < 99 ? formatRemainingLabel(total * (1 - Math.max(0, progress) / 100), getTranslation('left')) : ''
}
