import { profileStore } from '../../base/app/stores/profileStore'
import type { ContentItem } from '../../base/schemas/contentItem'
import type { EpgProgram } from '../../base/schemas/epg'
import { manageRecordings } from '../profiles/lists/recordings'
import { manageReminders } from '../profiles/reminders/reminders'
import type { Reminder } from '../profiles/sync/changes'

type Entry = { program?: { i?: string } }

const entryOf = <One extends Entry>(entries: readonly One[] | undefined, programId: string | null | undefined) =>
  programId == null ? undefined : entries?.find(({ program }) => program?.i === programId)

export const hasProgramEntry = (entries: readonly Entry[] | undefined, programId: string | null | undefined) =>
  entryOf(entries, programId) !== undefined

export const remindProgram = (program: EpgProgram, channel: ContentItem): void =>
  void manageReminders('add', { program, channel } as Reminder)

export function deleteOrCancelReminder(program: EpgProgram | undefined): void {
  const reminder = entryOf(profileStore.getState().currentProfile.reminders, program?.i)
  if (reminder) void manageReminders('delete', reminder)
}

export function deleteOrCancelRecording(program: EpgProgram | undefined): void {
  const recording = entryOf(profileStore.getState().currentProfile.recordings, program?.i)
  if (recording) void manageRecordings('delete', recording)
}
