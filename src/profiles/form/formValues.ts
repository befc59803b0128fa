// What the form of a profile holds: what it begins with, whether it may be saved, and what of it was changed.
import { appStore } from '../../app/stores/appStore'
import { getLanguageCodeSafe } from '../../app/texts/languageCodes'
import type { Profile } from '../../schemas/profiles'
import { deploymentProfileConfig } from '../service/deploymentProfileConfig'
import { defaultProfileAvatar } from '../service/newProfile'
import { chosenCode } from '../service/parentalLock'
import { getProfileAvatar } from '../service/profileAvatar'

/** All settings that the form can write, under the names that the profile has for them. */
export type FormValues = {
  name: string
  avatar: string
  /** Empty while nobody has chosen one: a child would read here what opens every lock. */
  code: string
  locked: boolean
  parental: { index: number }
  /** The name of a language; `audio` and `subtitles` are codes, and no subtitles are the empty text. */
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

export function valuesOf(profile: Profile): FormValues {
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

/** Sound and subtitles follow the language of a profile, unless its subtitles are off. */
export function withLanguage(values: FormValues, language: string, edited: Profile | undefined): FormValues {
  if (!edited) return { ...values, language }
  const code = getLanguageCodeSafe(language)
  return { ...values, language, audio: code, subtitles: edited.subtitles ? code : '' }
}

/**
 * The key of the text that says what is missing. `before`: the values of a profile that exists. A new one is asked for
 * its code first, and has to have one if it is locked.
 */
export function validateProfileForm({ name, code, locked }: FormValues, before?: FormValues): string | undefined {
  const mayBeEmpty = before ? before.code === '' : !locked
  const hasCode = /^[0-9]{4}$/.test(code) || (code === '' && mayBeEmpty)
  const mistakes = [name === '' && 'enter_name_error', !hasCode && 'parental_code_error']
  return (before ? mistakes : mistakes.reverse()).find(mistake => mistake !== false)
}

/**
 * Only these are written: another device may have changed the others in the meantime. `pressed` names what the viewer
 * has set: the form shows something also where the profile has nothing yet, and a press on that counts.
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
  // What opened the lock goes on opening it.
  if (fields.locked && !profile.code) fields.code = after.code || deploymentProfileConfig().defaultCode
  return fields
}

/** Never a child's, nor the last one that is no child's. */
export const canDelete = (profile: Profile | undefined, all: readonly Profile[] = []): boolean =>
  profile !== undefined && !profile.isKidProfile && all.filter(({ isKidProfile }) => !isKidProfile).length > 1
