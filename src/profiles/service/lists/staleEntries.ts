import { changeCurrentProfile } from '../pendingIntents'
import type { StaleEntries } from '../sync/changes'

/** Takes titles that left the catalogue, and reminders that are over, out of the current profile. */
export async function removeStaleEntries(entries: StaleEntries): Promise<void> {
  const { favorites = {}, watchings = {}, reminders = [] } = entries
  const ids = [...Object.values(favorites), ...Object.values(watchings), reminders].flat()
  if (ids.length > 0) await changeCurrentProfile({ kind: 'stale', entries })
}
