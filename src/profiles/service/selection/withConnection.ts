// What the current profile gets only with a connection. One that was chosen without gets it as soon as there is one.
import { nowInSeconds } from '../../../app/minuteClock'
import { authStore } from '../../../app/stores/authStore'
import { deviceStore } from '../../../app/stores/deviceStore'
import { profileStore } from '../../../app/stores/profileStore'
import { uiStore } from '../../../app/stores/uiStore'
import { getOwner } from '../owner'
import { getProfile } from '../profileDocuments'
import { profileDocument } from '../sync/documentKinds'
import { renewOwnCategories } from './ownCategories'
import { pruneStaleProfileData } from './pruneStaleProfileData'

let stopWaiting = () => {}

export function completeWithConnection(): void {
  stopWaiting()
  stopWaiting = deviceStore.subscribe(({ isConnectedToNetwork }, before) => {
    // After an offline start the account and its catalogue come first, and who loads them completes the profile.
    const isAccountKnown = authStore.getState().user !== null
    if (isConnectedToNetwork && !before.isConnectedToNetwork && isAccountKnown) void completeProfile()
  })
}

/** Reads the lists of the current profile, if there is one, and fits them to the catalogue. */
export async function completeProfile(): Promise<void> {
  const { id = '' } = profileStore.getState().currentProfile
  const document = profileDocument(getOwner(), id)
  if (!document.held()) return
  const stored = await getProfile(id).catch(() => undefined)
  if (stored) document.show(stored)
  const shown = document.held()
  if (!shown) return
  if (stored) stopWaiting()
  void pruneStaleProfileData(shown, nowInSeconds())
  renewOwnCategories(shown)
  uiStore.setState({ categoryEditTimestamp: Date.now() })
}
