import { useEffect, useState } from 'react'
import { withTimeout } from '../../../base/app/requests/withTimeout'
import { useIsCovered } from '../../../base/app/routes/page'
import { appStore } from '../../../base/app/stores/appStore'
import { deviceStore, useDeviceStore } from '../../../base/app/stores/deviceStore'
import { profileStore, useProfileStore } from '../../../base/app/stores/profileStore'
import type { Profile } from '../../../base/schemas/profiles'
import { getCart } from '../../../services/content/configuration/appLoader'
import { addDefaultProfiles } from '../../../services/profiles/allProfiles'
import { refreshProfiles, syncWithOtherDevices } from '../../../services/profiles/selection/otherDevices'

const NONE: readonly Profile[] = []

/** The default profiles of a new account are shown after this time, even if they aren't written yet. */
const MAX_WAIT_MS = 1500

/** The account's profiles. With `mayCreate`, an account without any gets its default profiles. */
export function useAccountProfiles(mayCreate: boolean) {
  const account = useProfileStore(state => state.allProfiles)
  const isOnline = useDeviceStore(state => state.isConnectedToNetwork)
  const isCovered = useIsCovered()
  const creates = mayCreate && isOnline && !isCovered && account !== null && !account.profiles?.length
  // The new profiles aren't shown at once: another device may have created profiles already.
  const [isWriting, setWriting] = useState(false)
  useEffect(() => {
    if (!creates) return
    setWriting(true)
    void withTimeout(addDefaultProfiles(), MAX_WAIT_MS).then(() => setWriting(false))
  }, [creates])
  useEffect(() => {
    void loadMissingCart()
    // Refreshes the profiles, because the list in the store may be as old as the sign-in.
    if (profileStore.getState().selectedProfileId) void refreshProfiles()
    // Keeps the profiles up to date: the picker may stay open for days, while another device changes them.
    else syncWithOtherDevices()
  }, [])
  const isCreating = creates || isWriting
  return { isCreating, profiles: (!isCreating && account?.profiles) || NONE }
}

// Loads the cart, which may have failed to load at the start.
async function loadMissingCart(): Promise<void> {
  const { cart, application } = appStore.getState()
  if (!deviceStore.getState().isConnectedToNetwork || Object.keys(cart).length > 0) return
  const { enable_register, register_cart, enable_anonymous, anonymous_cart } = application.settings ?? {}
  if (enable_register) await getCart(register_cart?.id)
  if (enable_anonymous) await getCart(anonymous_cart?.id)
}
