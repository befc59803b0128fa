import { changeCurrentProfileSoon } from '../pendingIntents'
import type { StaleEntries } from '../sync/changes'

/** Notes in the current profile what the catalogue lacks, and takes out reminders that are over. */
export function removeStaleEntries(entries: StaleEntries): void {
  const { missing = [], found = [], reminders = [] } = entries
  if (missing.length + found.length + reminders.length > 0) changeCurrentProfileSoon({ kind: 'stale', entries })
}
