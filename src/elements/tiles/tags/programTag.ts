import { profileStore } from '../../../base/app/stores/profileStore'
import { getTranslation } from '../../../base/app/texts/texts'
import { toLocalizedUpperCase } from '../../../base/app/texts/toLocalizedUpperCase'
import type { EpgProgram } from '../../../base/schemas/epg'
import { isOnAir } from '../../../services/content/guide/onAir'
import { offersReplay } from '../../../services/content/guide/replay'
import { getStatusColor } from './styles'

export type TaggedProgram = Pick<EpgProgram, 'i' | 's' | 'e'>
export type TaggedChannel = { interactivetv?: { catchuptv_enabled?: unknown } }

export const tagLabel = (key: string) => toLocalizedUpperCase(getTranslation(key))

/** `now` is in unix seconds. */
export function programTag(program: TaggedProgram, channel: TaggedChannel | undefined, now: number) {
  if (isOnAir(program, now)) {
    const label = `${tagLabel('live')}:${tagLabel('remaining')} ${timeLeft(Number(program.e) - now)}`
    return { label, color: getStatusColor('live') || 'crimson' }
  }
  const hasEnded = Number(program.e) <= now
  const isRecorded = hasRecordingOf(program, now)
  if (!hasEnded || !(isRecorded || offersReplay(channel))) return undefined
  const color = getStatusColor(channel?.interactivetv?.catchuptv_enabled ? 'replay' : 'recordings')
  return {
    label: tagLabel(offersReplay(channel) ? 'replay' : 'recorded'),
    color: color || (isRecorded ? 'crimson' : 'royalblue'),
  }
}

const hasRecordingOf = ({ i }: TaggedProgram, now: number) =>
  (profileStore.getState().currentProfile.recordings ?? []).some(
    ({ program }) => program?.s && program.i === i && Number(program.s) < Math.floor(now),
  )

function timeLeft(seconds: number): string {
  const hours = Math.floor(seconds / 3600)
  const minutes = Math.floor((seconds % 3600) / 60)
  return [hours > 0 && `${hours}h`, minutes > 0 && `${minutes}min`].filter(Boolean).join(' ') || '>1min'
}
