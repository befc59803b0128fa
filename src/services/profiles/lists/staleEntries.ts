import { changeCurrentProfileDebounced } from '../documentSync'
import type { StaleEntries } from '../sync/changes'

/** Records in the current profile's data which titles the catalogue lacks, and removes reminders of past programmes. */
export function removeStaleEntries(entries: StaleEntries): void {
  const { missing = [], found = [], reminders = [] } = entries
  if (missing.length + found.length + reminders.length > 0) changeCurrentProfileDebounced({ kind: 'stale', entries })
}
