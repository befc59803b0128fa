// Remembers that a press has asked for the parental code, so that the player that it opens doesn't ask again.
import { profileStore } from '../../app/stores/profileStore'

/** The press may have led to the title's page instead, and a child may find it there later. */
const LASTS_MS = 60_000

let approval: { itemId: string; profileId: string; at: number } | undefined

export function markParentalApproved(itemId: string): void {
  approval = { itemId, profileId: profileStore.getState().selectedProfileId, at: Date.now() }
}

/** For a press that leads to no player after all. */
export function dropParentalApproval(): void {
  approval = undefined
}

/** Whether the code was just entered for this item. It counts once, and for no other item or profile. */
export function consumeParentalApproval(itemId: string): boolean {
  const { itemId: approvedId, profileId, at = 0 } = approval ?? {}
  dropParentalApproval()
  const isRecent = Date.now() - at < LASTS_MS
  return isRecent && approvedId === itemId && profileId === profileStore.getState().selectedProfileId
}
