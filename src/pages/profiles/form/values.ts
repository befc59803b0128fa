// The values of the profile form: the initial ones, their validation, and which of them were changed.
import { appStore } from '../../../base/app/stores/appStore'
import { getLanguageCodeSafe } from '../../../base/app/texts/languageCodes'
import type { Profile } from '../../../base/schemas/profiles'
import { getProfileAvatar } from '../../../services/profiles/avatar'
import { deploymentProfileConfig } from '../../../services/profiles/deploymentProfileConfig'
import { defaultProfileAvatar } from '../../../services/profiles/newProfile'
import { chosenCode } from '../../../services/profiles/parentalLock'

/** The settings that the form can change, with the names that they have in the profile. */
export type FormValues = {
  name: string
  avatar: string
  /** Empty if the profile has the default code: a child could read it in the form. */
  code: string
  locked: boolean
  parental: { index: number }
  /**
   * The name of a language, while `audio` and `subtitles` are language codes. An empty `subtitles` turns subtitles off.
   */
  language: string
  audio: string
  subtitles: string
  clock: NonNullable<Profile['clock']>
  aspectRatio: NonNullable<Profile['aspectRatio']>
  consent: boolean
  cellularDownload: boolean
  affinityEnabled: boolean
  affinityOptInAsked: boolean
}

const profileDesign = () => appStore.getState().application.authentication?.profiles

export function valuesOfNewProfile(shownLanguage: string): FormValues {
  const { settings } = appStore.getState().application
  const names = settings?.languages?.map(({ name }) => name) ?? []
  return {
    name: '',
    avatar: defaultProfileAvatar(),
    code: '',
    locked: false,
    parental: { index: 4 },
    language: names.find(name => name === shownLanguage) ?? names[0] ?? 'English',
    audio: '',
    subtitles: '',
    clock: settings?.clock_format || 'AM/PM',
    aspectRatio: 'Contain',
    consent: true,
    cellularDownload: false,
    affinityEnabled: false,
    affinityOptInAsked: false,
  }
}

export function valuesOfProfile(profile: Profile): FormValues {
  return {
    name: profile.name ?? '',
    avatar: getProfileAvatar(profile, profileDesign()?.default_kids_avatar) ?? '',
    code: chosenCode(profile),
    locked: profile.locked === true,
    parental: { index: Number(profile.parental?.index ?? 0) },
    language: profile.language || appStore.getState().selectedLanguage,
    audio: profile.audio ?? '',
    subtitles: profile.subtitles ?? '',
    clock: profile.clock ?? 'AM/PM',
    aspectRatio: profile.aspectRatio ?? 'Cover',
    consent: profile.consent === true,
    cellularDownload: profile.cellularDownload === true,
    affinityEnabled: profile.affinityEnabled === true,
    affinityOptInAsked: profile.affinityOptInAsked === true,
  }
}

/** In an `edited` profile, audio and subtitles follow the language. Subtitles that are off stay off. */
export function withLanguage(values: FormValues, language: string, edited: Profile | undefined): FormValues {
  if (!edited) return { ...values, language }
  const code = getLanguageCodeSafe(language)
  return { ...values, language, audio: code, subtitles: edited.subtitles ? code : '' }
}

/** Returns the text key of the first error. `before` holds the saved values of an existing profile. */
export function validateProfileForm({ name, code, locked }: FormValues, before?: FormValues): string | undefined {
  const isCodeOptional = before ? before.code === '' : !locked
  const hasCode = /^[0-9]{4}$/.test(code) || (code === '' && isCodeOptional)
  const errors = [name === '' && 'enter_name_error', !hasCode && 'parental_code_error']
  return (before ? errors : errors.reverse()).find(mistake => mistake !== false)
}

/**
 * Returns the changed settings, because another device may have changed the others. `pressed` settings are included if
 * the profile lacks them.
 */
export function changedProfileSettings(
  before: FormValues,
  after: FormValues,
  profile: Profile,
  pressed: ReadonlySet<string> = new Set(),
): Profile {
  const isChanged = (key: string) => {
    const name = key as keyof FormValues
    if (pressed.has(name) && profile[name] === undefined) return true
    return JSON.stringify(before[name]) !== JSON.stringify(after[name])
  }
  const changed = Object.entries(after).filter(([key]) => isChanged(key))
  const fields: Profile = Object.fromEntries(changed)
  if (fields.avatar) fields.avatar = getProfileAvatar({ ...profile, ...fields }, profileDesign()?.default_kids_avatar)
  // Locking a profile without a code stores the default code, because the deployment's default may change.
  if (fields.locked && !profile.code) fields.code = after.code || deploymentProfileConfig().defaultCode
  return fields
}

/** Kids profiles and the last other profile can't be deleted. */
export const canDelete = (profile: Profile | undefined, all: readonly Profile[] = []): boolean =>
  profile !== undefined && !profile.isKidProfile && all.filter(({ isKidProfile }) => !isKidProfile).length > 1
