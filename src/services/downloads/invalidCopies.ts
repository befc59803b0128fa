// Marks downloaded copies that can't be played any more.
import { changeTasks } from './registry'

/** The streaming library's errors for a copy without a valid licence. */
const EXPIRED = ['EXPIRED', 'OFFLINE_SESSION_REMOVED']
/** The streaming library's errors for a copy whose data is missing. */
const LOST = ['KEY_NOT_FOUND', 'REQUESTED_ITEM_NOT_FOUND', 'MISSING_STORAGE_CELL']

/** Returns whether the error was caused by the copy itself. */
export async function invalidateCopy(address: string, error: string): Promise<boolean> {
  const hasExpired = EXPIRED.includes(error)
  if (!address.startsWith('offline:') || !(hasExpired || LOST.includes(error))) return false
  await changeTasks(tasks =>
    tasks.map(task =>
      task.copy?.address === address
        ? { ...task, status: 'error', lacksSpace: false, copy: hasExpired ? task.copy : undefined }
        : task,
    ),
  )
  return true
}
