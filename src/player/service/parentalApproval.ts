// A press that has asked for the parental code tells the player that it opens, so that nobody is asked twice.
import { profileStore } from '../../app/stores/profileStore'

let approval: { itemId: string; profileId: string } | undefined

export function markParentalApproved(itemId: string): void {
  approval = { itemId, profileId: profileStore.getState().selectedProfileId }
}

/** For a press that leads to no player after all. */
export function dropParentalApproval(): void {
  approval = undefined
}

/** Whether the code was just entered for this item. It counts once, and for no other item or profile. */
export function takeParentalApproval(itemId: string): boolean {
  const isApproved = approval?.itemId === itemId && approval.profileId === profileStore.getState().selectedProfileId
  dropParentalApproval()
  return isApproved
}
