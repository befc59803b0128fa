import { useEffect, useState } from 'react'
import { withTimeout } from '../../app/requests/withTimeout'
import { useIsCovered } from '../../app/routes/page'
import { appStore } from '../../app/stores/appStore'
import { deviceStore, useDeviceStore } from '../../app/stores/deviceStore'
import { profileStore, useProfileStore } from '../../app/stores/profileStore'
import { getCart } from '../../content/configuration/appLoader'
import type { Profile } from '../../schemas/profiles'
import { addDefaultProfiles } from '../service/allProfiles'
import { refreshProfiles, syncWithOtherDevices } from '../service/selection/otherDevices'

const NONE: readonly Profile[] = []

/**
 * The default profiles of a new account are shown after this time, even if they aren't written yet. If the account
 * turns out to have profiles, those replace them.
 */
const MAX_WAIT_MS = 1500

/** The account's profiles. With `mayCreate`, an account without any gets its default profiles. */
export function useAccountProfiles(mayCreate: boolean) {
  const account = useProfileStore(state => state.allProfiles)
  const isOnline = useDeviceStore(state => state.isConnectedToNetwork)
  const isCovered = useIsCovered()
  const creates = mayCreate && isOnline && !isCovered && account !== null && !account.profiles?.length
  // The new profiles aren't shown before the storage has responded, because another device may have created some
  // already.
  const [isWriting, setWriting] = useState(false)
  useEffect(() => {
    if (!creates) return
    setWriting(true)
    void withTimeout(addDefaultProfiles(), MAX_WAIT_MS).then(() => setWriting(false))
  }, [creates])
  useEffect(() => {
    void loadMissingCart()
    // The profiles are read again, because the list in the store may be as old as the sign-in.
    if (profileStore.getState().selectedProfileId) void refreshProfiles()
    // The picker may stay open for days, while another device changes the profiles.
    else syncWithOtherDevices()
  }, [])
  const isCreating = creates || isWriting
  return { isCreating, profiles: (!isCreating && account?.profiles) || NONE }
}

// The cart may have failed to load at the start.
async function loadMissingCart(): Promise<void> {
  const { cart, application } = appStore.getState()
  if (!deviceStore.getState().isConnectedToNetwork || Object.keys(cart).length > 0) return
  const { enable_register, register_cart, enable_anonymous, anonymous_cart } = application.settings ?? {}
  if (enable_register) await getCart(register_cart?.id)
  if (enable_anonymous) await getCart(anonymous_cart?.id)
}
