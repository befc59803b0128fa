import { submitProfileChangeDebounced } from '../documentSync'
import type { StaleEntries } from '../sync/changes'

/** Records in the current profile's data which titles the catalogue lacks, and removes reminders of past programmes. */
export function recordStaleEntries(entries: StaleEntries): void {
  const { missing = [], found = [], reminders = [] } = entries
  if (missing.length + found.length + reminders.length > 0) submitProfileChangeDebounced({ kind: 'stale', entries })
}
