// Opens the profile picker when another device has deleted the current profile.

import { getCurrentScreenNameByRef } from '../../../base/app/routes/currentScreen'
import { isRootRoute } from '../../../base/app/routes/routeNames'
import { profileStore } from '../../../base/app/stores/profileStore'
import { toastStore } from '../../../base/app/stores/toastStore'
import { runAccountAction } from '../../account/accountActions'

export function leaveDeletedProfile(): void {
  const { currentProfile, allProfiles } = profileStore.getState()
  const profiles = allProfiles?.profiles ?? []
  if (!currentProfile.id || profiles.length === 0 || profiles.some(({ id }) => id === currentProfile.id)) return
  // Players and the pages of the start, such as the profile picker, aren't interrupted.
  if (isRootRoute(getCurrentScreenNameByRef())) return
  runAccountAction('Switch Profile')
  toastStore.getState().showToast('profile_deleted', 'info')
}
