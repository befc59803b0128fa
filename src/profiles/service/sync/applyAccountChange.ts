import { ensureSingleKids } from '../../../app/stores/profileStore'
import type { AllProfiles } from '../../../schemas/profiles'
import { isPlainObject } from '../../../schemas/values'
import { withDevice } from '../devices'
import type { Change } from './changes'

/** The document after a change; nothing for a change that this version doesn't know. */
export function applyAccountChange(document: AllProfiles, change: Change): AllProfiles | undefined {
  const { profiles = [], devices = [] } = document
  switch (change.kind) {
    case 'deviceSeen':
      return { ...document, devices: withDevice(devices, change.device) }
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
      return { ...document, profiles: profiles.map(profile => ({ ...profile, deleted: true })) }
    case 'defaultProfiles':
      return profiles.length > 0 ? document : { ...document, profiles: change.profiles }
    case 'kidsProfile':
    case 'profileAdded': {
      // A kids profile alone would keep a new account from getting its first grown-up one.
      if (change.kind === 'kidsProfile' && profiles.length === 0) return document
      if (profiles.some(({ id }) => id === change.profile.id)) return document
      return { ...document, profiles: ensureSingleKids([...profiles, change.profile]) }
    }
    case 'profileChanged': {
      const changed = document.profiles?.map(one => (one.id === change.id ? { ...one, ...change.fields } : one))
      return { ...document, profiles: changed && ensureSingleKids(changed) }
    }
    case 'profileDeleted':
      return { ...document, profiles: document.profiles?.filter(({ id }) => id !== change.id) }
    case 'purchase': {
      const payperview = isPlainObject(document.payperview) ? document.payperview : {}
      const stored = payperview[change.storageKey]
      const records: unknown[] = Array.isArray(stored) ? stored : []
      const text = JSON.stringify(change.record)
      if (records.some(record => JSON.stringify(record) === text)) return document
      return { ...document, payperview: { ...payperview, [change.storageKey]: [...records, change.record] } }
    }
    default:
      return undefined
  }
}
