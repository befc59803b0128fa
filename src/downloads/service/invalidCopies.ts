// Copies that turn out not to play any more. Their titles stream from then on, and can be downloaded anew.
import { changeTasks } from './registry'

/** As the streaming library names them. */
const EXPIRED = ['EXPIRED', 'OFFLINE_SESSION_REMOVED']
const LOST = ['KEY_NOT_FOUND', 'REQUESTED_ITEM_NOT_FOUND', 'MISSING_STORAGE_CELL']

/** Whether the error is the copy's own. */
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
