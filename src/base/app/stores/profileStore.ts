// The account's profiles, and the selected one with its settings and data in a single object.
import type { AllProfiles, Profile, ProfileData } from '../../schemas/profiles'
import { affinityStore } from './affinityStore'
import { contentStore } from './contentStore'
import { createStore } from './createStore'

/** Settings that are stored in the account's list of profiles. */
export const GENERIC_PROFILE_KEYS = [
  'aspectRatio',
  'avatar',
  'name',
  'locked',
  'subtitles',
  'audio',
  'language',
  'parental',
  'code',
  'clock',
  'consent',
  'rating',
  'trackStyle',
  'cellularDownload',
  'affinityEnabled',
  'affinityOptInAsked',
] as const satisfies readonly (keyof Profile)[]

export type FullProfile = Partial<Profile & ProfileData>
type GenericValues = Partial<Pick<Profile, (typeof GENERIC_PROFILE_KEYS)[number]>>

type ProfileFields = {
  // An empty object while no profile is selected.
  currentProfile: FullProfile
  // The selected profile's data document without its recommendations, which are in the content store.
  profileStripped: ProfileData | null
  allProfiles: AllProfiles | null
  selectedProfileId: string
}

type ProfileState = ProfileFields & {
  setProfileStripped(document?: ProfileData | null): void
  // A profile that contains some of its settings has to contain all, because the missing ones would get lost.
  setProfile(profile?: FullProfile | null): void
  // If the document lacks `payperview`, the current purchases stay.
  setAllProfiles(document?: AllProfiles | null): void
  reset(): void
}

const initial: ProfileFields = { currentProfile: {}, profileStripped: null, allProfiles: null, selectedProfileId: '' }

export const profileStore = createStore<ProfileState>((set, get) => {
  // Updates fields, and the merged profile that depends on them.
  const commit = (fields: Partial<ProfileFields>) =>
    set(state => {
      const next = { ...state, ...fields }
      return { ...fields, currentProfile: mergeProfile(next) }
    })

  const clearSelection = () => {
    contentStore.setState({ recommendations: [] })
    affinityStore.getState().setFromProfile(null)
    commit({ profileStripped: null })
  }

  return {
    ...initial,

    setProfileStripped: document => {
      if (!document) return clearSelection()
      const { recommendations, ...data } = document
      contentStore.setState({ recommendations: recommendations ?? [] })
      affinityStore.getState().setFromProfile(data)
      commit({ profileStripped: data })
    },

    setProfile: profile => {
      if (!profile) return clearSelection()
      const { allProfiles, profileStripped } = get()
      const { stripped, strippedValues } = stripProfile(profile)
      const { recommendations, ...data } = stripped
      // If the same profile is set again without recommendations, those in the content store stay.
      if (recommendations || data.id !== profileStripped?.id)
        contentStore.setState({ recommendations: recommendations ?? [] })

      const settings = allProfiles?.profiles?.find(({ id }) => id === data.id)
      const affinityEnabled = (profile.affinityEnabled ?? settings?.affinityEnabled) === true
      affinityStore.getState().setFromProfile({ ...data, affinityEnabled }, true)

      const changesSettings = allProfiles && Object.values(strippedValues).some(Boolean)
      commit({
        profileStripped: data,
        ...(changesSettings && {
          allProfiles: {
            ...allProfiles,
            profiles: allProfiles.profiles?.map(one => (one === settings ? { ...one, ...strippedValues } : one)),
          },
        }),
      })
    },

    setAllProfiles: document => {
      const { allProfiles } = get()
      if (!document) return commit({})
      const payperview = document.payperview ?? allProfiles?.payperview
      commit({ allProfiles: payperview ? { ...document, payperview } : document })
    },

    reset: () => set(initial),
  }
})

export const useProfileStore = profileStore

function mergeProfile({ allProfiles, profileStripped, selectedProfileId, currentProfile }: ProfileFields): FullProfile {
  if (!profileStripped) return {}
  const id = profileStripped.id || selectedProfileId
  if (!id) return profileStripped
  const settings = allProfiles?.profiles?.find(profile => profile.id === id)
  // A profile that another device deletes while it is in use here keeps its settings, above all its age level.
  return { ...(settings ?? (currentProfile.id === id && currentProfile)), ...profileStripped, id }
}

/** Leaves out every kids' profile but the first. */
export function ensureSingleKids(profiles: Profile[]): Profile[] {
  if (!Array.isArray(profiles)) return profiles
  const kids = profiles.find(profile => profile.isKidProfile === true)
  return profiles.filter(profile => profile.isKidProfile !== true || profile === kids)
}

/** Splits a full profile into its data document and its settings. */
export function stripProfile(profile: FullProfile) {
  const stripped: FullProfile = { ...profile }
  const strippedValues: GenericValues = {}
  for (const key of GENERIC_PROFILE_KEYS) {
    Object.assign(strippedValues, { [key]: profile[key] })
    delete stripped[key]
  }
  return { stripped: stripped as ProfileData, strippedValues }
}
