// The entries of the profile picker, and the props that all its layouts share.
import { getGlobals } from '../../../base/app/deployment/globals'
import type { Profile } from '../../../base/schemas/profiles'

const MAX_PROFILES = 10

type AddItem = { type: 'add' }
export type PickerEntry = Profile | AddItem

const ADD_ITEM: AddItem = { type: 'add' }

export const isAddItem = (entry: PickerEntry): entry is AddItem => 'type' in entry && entry.type === 'add'

export const pickerEntryKey = (entry: PickerEntry, index: number) =>
  isAddItem(entry) ? 'add' : (entry.id ?? `${index}`)

export function pickerEntries(profiles: readonly Profile[]): PickerEntry[] {
  const canAdd = profiles.length < MAX_PROFILES
  return canAdd ? [...profiles, ADD_ITEM] : [...profiles]
}

export const isEditable = (entry: PickerEntry): entry is Profile => !isAddItem(entry) && !entry.isKidProfile

export const getWhoIsWatchingKey = () =>
  getGlobals().AppPackageID === 'com.wembrolatix.app' ? 'profiles_title' : 'whoiswatching'

export type TileHandlers = {
  onPressProfile: (profile: Profile) => void
  onEditProfile: (profile: Profile) => void
  onPressAddProfile: () => void
  onFocusProfile: (entry: PickerEntry) => void
}

export type ProfilesLayoutProps = TileHandlers & {
  /** Never empty. */
  profiles: readonly PickerEntry[]
  /** The entry that has the focus when the layout appears. */
  initialFocusIndex: number
  /** Tiles ignore a press of OK right after the focus has moved to them automatically. */
  guardsTiles: boolean
  isAddProfileFocused: boolean
  /** On phones: a press on the tile of an editable profile edits it. */
  isEditMode: boolean
  setIsEditMode: (isEditMode: boolean) => void
}
