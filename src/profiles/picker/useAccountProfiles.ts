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

/** The storage is asked for longer whether the account is new. Profiles that turn up then take the place of these. */
const LONGEST_WAIT_MS = 1500

/** The account's profiles. One that has none gets its first ones here, if `mayCreate`. */
export function useAccountProfiles(mayCreate: boolean) {
  const account = useProfileStore(state => state.allProfiles)
  const isOnline = useDeviceStore(state => state.isConnectedToNetwork)
  const isCovered = useIsCovered()
  const creates = mayCreate && isOnline && !isCovered && account !== null && !account.profiles?.length
  // They aren't offered before the storage has answered: another device may have been quicker with its own.
  const [isWriting, setWriting] = useState(false)
  useEffect(() => {
    if (!creates) return
    setWriting(true)
    void withTimeout(addDefaultProfiles(), LONGEST_WAIT_MS).then(() => setWriting(false))
  }, [creates])
  useEffect(() => {
    void loadMissingCart()
    // The list is as old as the sign-in.
    if (profileStore.getState().selectedProfileId) void refreshProfiles()
    // A television may sleep here for days, while a phone locks a profile.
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
