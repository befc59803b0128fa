import { changeCurrentProfileDebounced } from '../documentSync'
import type { StaleEntries } from '../sync/changes'

/** Notes in the current profile what the catalogue lacks, and takes out reminders that are over. */
export function removeStaleEntries(entries: StaleEntries): void {
  const { missing = [], found = [], reminders = [] } = entries
  if (missing.length + found.length + reminders.length > 0) changeCurrentProfileDebounced({ kind: 'stale', entries })
}
