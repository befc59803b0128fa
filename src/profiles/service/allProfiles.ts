// The changes of the all-profiles document: devices, profiles and purchases. Each shows in the stores at once, and
// gives true when it is stored, false while it still waits on the device.
import { appStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { profileStore } from '../../app/stores/profileStore'
import type { Profile } from '../../schemas/profiles'
import type { PlainObject } from '../../schemas/values'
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

/** Somebody has signed in by hand: only that lets a device back in that was sent away. */
export const addOrUpdateDevice = () => changeAccount({ kind: 'deviceSeen', device: ownDeviceRecord() })

/** The device is in use. */
export const markDeviceSeen = () =>
  changeAccount({ kind: 'deviceSeen', device: { ...ownDeviceRecord(), logout: undefined } })

/** Takes this device off the list. */
export const removeOwnDevice = () => changeAccount({ kind: 'deviceRemoved', uuid: deviceStore.getState().uniqueId })

/** Another device is to sign out. */
export const revokeDevice = (uuid: string | undefined) => changeAccount({ kind: 'deviceSentAway', uuid })

/** Of this device's connection, in Mbps. */
export const saveConnectionSpeed = (speed: number) =>
  changeAccount({ kind: 'speedMeasured', uuid: deviceStore.getState().uniqueId, speed })

/** Tells every device that this account is no more. */
export async function markAccountDeleted(): Promise<boolean> {
  const owner = getOwner()
  const customer = authStore.getState().user?.customer?._id
  const isStored = await changeAccount({ kind: 'accountDeleted', customer })
  forgetKnownDocuments(owner)
  return isStored
}

const offersKidsProfile = () => appStore.getState().application.settings?.enable_kids_profile === true

/** For an account that has profiles, but none for kids. */
export async function addKidsProfile(): Promise<boolean> {
  const hasOne = profileStore.getState().allProfiles?.profiles?.some(({ isKidProfile }) => isKidProfile === true)
  if (hasOne || !offersKidsProfile()) return true
  const profile = createNewKidsProfile(newProfileId())
  return addWithDocuments({ kind: 'kidsProfile', profile }, [profile])
}

/** For a new account, unless another device was quicker. */
export function addDefaultProfiles(): Promise<boolean> {
  const kids = offersKidsProfile() ? [createNewKidsProfile(defaultProfileId('kids'))] : []
  const profiles = [createNewProfile(defaultProfileId('grownUps')), ...kids]
  return addWithDocuments({ kind: 'defaultProfiles', profiles }, profiles)
}

export const addProfile = (profile: Profile) => addWithDocuments({ kind: 'profileAdded', profile }, [profile])

/** Each profile gets an empty data document of its own. */
async function addWithDocuments(change: AccountChange, profiles: Profile[]): Promise<boolean> {
  const owner = getOwner()
  const isListed = changeAccount(change)
  const haveDocuments = profiles.map(({ id }) => submitChange({ owner, profileId: id }, { kind: 'begun' }))
  return (await Promise.all([isListed, ...haveDocuments])).every(Boolean)
}

export const changeProfile = (id: string, fields: Profile): Promise<boolean> =>
  changeAccount({ kind: 'profileChanged', id, fields })

const SETTINGS: readonly string[] = [
  'name',
  'locked',
  'subtitles',
  'captions',
  'audio',
  'language',
  'parental',
  'code',
  'clock',
  'rating',
  'aspectRatio',
  'trackStyle',
] satisfies (keyof Profile)[]

/** One setting and its value, or a list of each. Keys that are no settings are passed over. */
export async function manageProfiles({ id }: Pick<Profile, 'id'>, keys: string | string[], values: unknown) {
  const given = Array.isArray(keys) ? keys.map((key, index) => [key, (values as unknown[])[index]]) : [[keys, values]]
  const fields = given.filter(([key]) => SETTINGS.includes(key as string))
  return id !== undefined && fields.length > 0 && changeProfile(id, Object.fromEntries(fields))
}

/** With its data document, whatever was still waiting for that, and what this device knows of its taste. */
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

/** Before anything is paid. Once it is stored, the document in the store tells whether another device was quicker. */
export const beginOrder = (order: OpenOrder) => changeAccount({ kind: 'orderBegun', order })

/** Nothing was paid. */
export const endOrder = (id: string) => changeAccount({ kind: 'orderOver', id })

/** `storageKey` is the list of the item's type among the account's purchases. */
export const addPurchase = (storageKey: string, record: PlainObject) =>
  changeAccount({ kind: 'purchase', storageKey, record })
