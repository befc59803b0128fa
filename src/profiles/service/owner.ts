// Whose documents are read and written: the user name of the accepted sign-in. The auth store's `userId` can't say
// that, since it follows what is typed into the form.
import { profileStore } from '../../app/stores/profileStore'
import { removeLocalCopies } from './documents/localCopies'
import { clearPresignedCache } from './storage/presignedCache'
import { forgetWritten } from './sync/writtenChanges'

let owner = ''

/** Empty while nobody is signed in. */
export const getOwner = () => owner

export function setOwner(username: string): void {
  if (owner && owner !== username) clearOwner()
  owner = username
}

/** Changes that weren't sent yet stay on the device, for that account's next sign-in. */
export function clearOwner(account = owner): void {
  owner = ''
  profileStore.getState().reset()
  clearPresignedCache()
  forgetWritten()
  if (account) void removeLocalCopies(account)
}
