// Remembers that a press was confirmed with the parental code.
import { elapsedTimeMs } from '../../base/app/clocks/deviceClock'
import { profileStore } from '../../base/app/stores/profileStore'

/**
 * After this time the code is required again: the press may have led no further than the title's page, where a child
 * could start the title later.
 */
const APPROVAL_LIFETIME_MS = 60_000

let approval: { itemId: string; profileId: string; at: number } | undefined

export function markParentalApproved(itemId: string): void {
  approval = { itemId, profileId: profileStore.getState().selectedProfileId, at: elapsedTimeMs() }
}

export function dropParentalApproval(): void {
  approval = undefined
}

/** Returns whether the current profile has a valid approval for this item, and ends it. */
export function consumeParentalApproval(itemId: string): boolean {
  const { itemId: approvedId, profileId, at = 0 } = approval ?? {}
  dropParentalApproval()
  const isRecent = elapsedTimeMs() - at < APPROVAL_LIFETIME_MS
  return isRecent && approvedId === itemId && profileId === profileStore.getState().selectedProfileId
}
