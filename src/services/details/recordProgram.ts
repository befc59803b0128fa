// Orders a recording from the service, if the product's quota has room for it.

import { appStore } from '../../base/app/stores/appStore'
import { profileStore } from '../../base/app/stores/profileStore'
import type { ContentItem } from '../../base/schemas/contentItem'
import type { EpgProgram } from '../../base/schemas/epg'
import { postToAppApi, serviceQuery } from '../account/signIn/accountRequests'
import { getRecordingTimeStatus, manageRecordings, recordStatus } from '../profiles/lists/recordings'

/** The reasons are text keys. */
export type RecordingResult =
  | { success: true; reason: 'recording_added' }
  | { success: false; reason: 'recording_already_set' | 'no_space_left' | 'no_recording_added' }

export async function recordProgram(program: EpgProgram, channel: ContentItem): Promise<RecordingResult> {
  if (program.i !== undefined && recordStatus(program.i)) return { success: false, reason: 'recording_already_set' }
  if (!hasRoomFor(program)) return { success: false, reason: 'no_space_left' }
  // A programme that has ended, for example while the dialog was open, isn't recorded.
  const isOver = getRecordingTimeStatus(program) === 'recorded'
  if (isOver || !(await orderRecording(program, channel))) return { success: false, reason: 'no_recording_added' }
  void manageRecordings('add', { program, channel })
  return { success: true, reason: 'recording_added' }
}

const lengthOf = (program: Pick<EpgProgram, 's' | 'e'> | undefined) =>
  program?.s && program.e ? Number(program.e) - Number(program.s) : 0

// Planned recordings count like finished ones. A recording that would use up the whole quota is refused.
function hasRoomFor(program: EpgProgram): boolean {
  const quota = (Number(appStore.getState().product?.services?.recordings?.hours) || 0) * 3600
  const { recordings = [] } = profileStore.getState().currentProfile
  return recordings.reduce((used, recording) => used + lengthOf(recording.program), lengthOf(program)) < quota
}

async function orderRecording(program: EpgProgram, channel: ContentItem): Promise<boolean> {
  const body = { channel: { ...channel, streams: { channels: channel.streams } }, program }
  try {
    const response = await postToAppApi(`/recording/add?${serviceQuery()}`, body)
    return (await response.json()).success === true
  } catch {
    return false
  }
}
