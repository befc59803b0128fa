// The owner of the documents that are read and written: the user name of the current sign-in. The auth store's `userId`
// can't be used for that, because it changes while the viewer types into the form.
import { profileStore } from '../../base/app/stores/profileStore'
import { removeLocalCopies } from './documents/localCopies'
import { clearPresignedCache } from './storage/presignedCache'
import { forgetWrittenChanges } from './sync/writtenChanges'

let owner = ''

/** Empty before the first sign-in and after a sign-out. */
export const getOwner = () => owner

export function setOwner(username: string): void {
  if (owner && owner !== username) clearOwner()
  owner = username
}

/** Leaves the pending changes on the device, for the account's next sign-in. */
export function clearOwner(account = owner): void {
  owner = ''
  profileStore.getState().reset()
  clearPresignedCache()
  forgetWrittenChanges()
  if (account) void removeLocalCopies(account)
}
