// Changes the signed-in account's document: its devices, profiles and purchases.
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { profileStore } from '../../base/app/stores/profileStore'
import type { Profile } from '../../base/schemas/profiles'
import type { PlainObject } from '../../base/schemas/values'
import { ownDeviceRecord } from './devices'
import { submitChange } from './documentSync'
import { forgetKnownDocuments } from './documents/knownDocuments'
import { createNewKidsProfile, createNewProfile, defaultProfileId, newProfileId } from './newProfile'
import { getOwner } from './owner'
import type { AccountChange, OpenOrder } from './sync/changes'

async function changeAccount(change: AccountChange): Promise<boolean> {
  const owner = getOwner()
  return owner !== '' && submitChange({ owner }, change)
}

/** Records that this device is in use. If it was revoked, it is readmitted. */
export const addOrUpdateDevice = () => changeAccount({ kind: 'deviceSeen', device: ownDeviceRecord() })

/** Records that this device is in use. A revoked device stays revoked. */
export const markDeviceSeen = () =>
  changeAccount({ kind: 'deviceSeen', device: { ...ownDeviceRecord(), logout: undefined } })

export const removeOwnDevice = () => changeAccount({ kind: 'deviceRemoved', uuid: deviceStore.getState().uniqueId })

export const revokeDevice = (uuid: string | undefined) => changeAccount({ kind: 'deviceSentAway', uuid })

/** `speed` in Mbps. */
export const saveConnectionSpeed = (speed: number) =>
  changeAccount({ kind: 'speedMeasured', uuid: deviceStore.getState().uniqueId, speed })

/** Records the deletion in the account's document. */
export async function markAccountDeleted(): Promise<boolean> {
  const owner = getOwner()
  const customer = authStore.getState().user?.customer?._id
  const isStored = await changeAccount({ kind: 'accountDeleted', customer })
  forgetKnownDocuments(owner)
  return isStored
}

const offersKidsProfile = () => appStore.getState().application.settings?.enable_kids_profile === true

/** Does nothing if the account has a kids profile, or the operator offers none. */
export async function addKidsProfile(): Promise<boolean> {
  const hasOne = profileStore.getState().allProfiles?.profiles?.some(({ isKidProfile }) => isKidProfile === true)
  if (hasOne || !offersKidsProfile()) return true
  const profile = createNewKidsProfile(newProfileId())
  return addWithDocuments({ kind: 'kidsProfile', profile }, [profile])
}

/** Adds the default profiles to an account that has no profiles yet. */
export function addDefaultProfiles(): Promise<boolean> {
  const kids = offersKidsProfile() ? [createNewKidsProfile(defaultProfileId('kids'))] : []
  const profiles = [createNewProfile(defaultProfileId('grownUps')), ...kids]
  return addWithDocuments({ kind: 'defaultProfiles', profiles }, profiles)
}

export const addProfile = (profile: Profile) => addWithDocuments({ kind: 'profileAdded', profile }, [profile])

async function addWithDocuments(change: AccountChange, profiles: Profile[]): Promise<boolean> {
  const owner = getOwner()
  const isListed = changeAccount(change)
  const haveDocuments = profiles.map(({ id }) => submitChange({ owner, profileId: id }, { kind: 'begun' }))
  return (await Promise.all([isListed, ...haveDocuments])).every(Boolean)
}

export const updateProfile = (id: string, fields: Profile): Promise<boolean> =>
  changeAccount({ kind: 'profileChanged', id, fields })

export async function deleteProfile(id: string): Promise<boolean> {
  const owner = getOwner()
  if (!owner) return false
  void import('./taste/tally').then(({ removeTallies }) => removeTallies(id))
  const changes = [
    changeAccount({ kind: 'profileDeleted', id }),
    submitChange({ owner, profileId: id }, { kind: 'erase' }),
  ]
  return (await Promise.all(changes)).every(Boolean)
}

/** Records an order before its payment, to keep other devices from buying the same title. */
export const beginOrder = (order: OpenOrder) => changeAccount({ kind: 'orderBegun', order })

/** Removes an open order. Not needed after `addPurchase`, which removes it too. */
export const endOrder = (id: string) => changeAccount({ kind: 'orderOver', id })

/** `storageKey` names the list for the item's type among the account's purchases. */
export const addPurchase = (storageKey: string, record: PlainObject) =>
  changeAccount({ kind: 'purchase', storageKey, record })
