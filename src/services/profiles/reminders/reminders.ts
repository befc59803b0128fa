import { profileStore, useProfileStore } from '../../../base/app/stores/profileStore'
import { submitProfileChange } from '../documentSync'
import type { Reminder } from '../sync/changes'

/** Resolves without waiting for the service. */
export async function manageReminders(action: 'add' | 'delete', reminder: Reminder): Promise<void> {
  void submitProfileChange({ kind: 'reminder', reminder, desired: action === 'add' })
}

/** Whether the current profile has a reminder for the programme. */
export const remindStatus = (programId: string | undefined): boolean =>
  programId !== undefined &&
  (profileStore.getState().currentProfile.reminders ?? []).some(({ program }) => program?.i === programId)

export const useRemindStatus = (programId: string | undefined) => useProfileStore(() => remindStatus(programId))
