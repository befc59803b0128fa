import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { ensureSingleKids } from '../../../base/app/stores/profileStore'
import type { AllProfiles } from '../../../base/schemas/profiles'
import { isPlainObject, type PlainObject, recordsOf } from '../../../base/schemas/values'
import { withDevice } from '../devices'
import type { PendingChange } from './changes'
import { withOrder, withoutOrder } from './openOrders'

/** Returns undefined for a kind of change that this version doesn't know. */
export function applyAccountChange(document: AllProfiles, change: PendingChange): AllProfiles | undefined {
  const { profiles = [], devices = [] } = document
  switch (change.kind) {
    case 'deviceSeen':
      return {
        ...withoutOrder(document, ({ end }) => end < serviceTimeSeconds()),
        devices: withDevice(devices, change.device),
      }
    case 'deviceRemoved':
      return { ...document, devices: devices.filter(({ uuid }) => uuid !== change.uuid) }
    case 'deviceSentAway':
      return {
        ...document,
        devices: devices.map(device => (device.uuid === change.uuid ? { ...device, logout: true } : device)),
      }
    case 'speedMeasured': {
      const { uuid, speed } = change
      return {
        ...document,
        devices: devices.map(device => (device.uuid === uuid ? { ...device, internet_speed: speed } : device)),
      }
    }
    case 'accountDeleted':
      return {
        ...document,
        profiles: profiles.map(profile => ({ ...profile, deleted: true, deletedCustomer: change.customer })),
      }
    case 'defaultProfiles':
      return profiles.length > 0 ? document : { ...document, profiles: change.profiles }
    case 'kidsProfile':
    case 'profileAdded': {
      // A kids profile isn't added to an empty list: alone, it would keep a new account from getting its default
      // profiles.
      if (change.kind === 'kidsProfile' && profiles.length === 0) return document
      if (profiles.some(({ id }) => id === change.profile.id)) return document
      return { ...document, profiles: ensureSingleKids([...profiles, change.profile]) }
    }
    case 'profileChanged': {
      const changed = document.profiles?.map(one => (one.id === change.id ? mergeFields(one, change.fields) : one))
      return { ...document, profiles: changed && ensureSingleKids(changed) }
    }
    case 'profileDeleted':
      return { ...document, profiles: document.profiles?.filter(({ id }) => id !== change.id) }
    case 'orderBegun': {
      const { order } = change
      const isPaid = Object.values(purchasesOf(document)).flatMap(recordsOf).some(isOfOrder(order.id))
      return isPaid ? document : withOrder(document, order)
    }
    case 'orderOver':
      return withoutOrder(document, ({ id }) => id === change.id)
    case 'purchase': {
      const { storageKey, record } = change
      const rest = withoutOrder(document, ({ id }) => id === record.order_id)
      const payperview = purchasesOf(document)
      const stored = payperview[storageKey]
      const records: unknown[] = Array.isArray(stored) ? stored : []
      const text = JSON.stringify(record)
      // The payment isn't recorded twice if another device has already recorded it.
      const isKnown =
        records.some(one => JSON.stringify(one) === text) || recordsOf(records).some(isOfOrder(record.order_id))
      return isKnown ? rest : { ...rest, payperview: { ...payperview, [storageKey]: [...records, record] } }
    }
    default:
      return undefined
  }
}

/** Objects within a profile's settings are merged, to keep fields that other versions have added. */
const mergeFields = (stored: PlainObject, changed: PlainObject): PlainObject => {
  const mergeField = ([key, value]: [string, unknown]) => [
    key,
    isPlainObject(value) && isPlainObject(stored[key]) ? { ...stored[key], ...value } : value,
  ]
  return { ...stored, ...Object.fromEntries(Object.entries(changed).map(mergeField)) }
}

const purchasesOf = ({ payperview }: AllProfiles): PlainObject => (isPlainObject(payperview) ? payperview : {})

const isOfOrder = (id: unknown) => (record: PlainObject) => id !== undefined && record.order_id === id
