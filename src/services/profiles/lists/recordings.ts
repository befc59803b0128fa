// The current profile's list of recordings. A new recording must also be ordered from the service.
import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { profileStore } from '../../../base/app/stores/profileStore'
import type { EpgProgram } from '../../../base/schemas/epg'
import { submitProfileChange } from '../documentSync'
import type { Recording } from '../sync/changes'

type NewRecording = { channel: { _id?: string; id?: string }; program: EpgProgram }

export type RecordingStatus = 'recorded' | 'recording' | 'planned'

export function manageRecordings(action: 'add' | 'delete', record: NewRecording | Recording): Promise<void> {
  const recording = record.channel ? toEntry(record as NewRecording) : (record as Recording)
  return submitProfileChange({ kind: 'recording', recording, desired: action === 'add' })
}

function toEntry({ channel, program: { i, n, s, e, d, m, r, l, p, ge, cu, mt } }: NewRecording): Recording {
  const program = { i, n, s, e, d, m, r, l, p, ge, cu, mt: mt && { ye: mt.ye, ge: mt.ge } }
  return { ...channel, _id: channel._id ?? channel.id ?? '', program, _contentType: 'Recordings' }
}

/** Whether the programme is among the current profile's recordings. */
export const recordStatus = (programId: string): boolean =>
  (profileStore.getState().currentProfile.recordings ?? []).some(({ program }) => program?.i === programId)

export function getRecordingTimeStatus(
  program: Pick<EpgProgram, 's' | 'e'> | null | undefined,
  now = serviceTimeSeconds(),
): RecordingStatus | undefined {
  if (program?.s == null || program.e == null) return undefined
  return now >= Number(program.e) ? 'recorded' : now >= Number(program.s) ? 'recording' : 'planned'
}
