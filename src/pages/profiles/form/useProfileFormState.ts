// The state of the profile form.
import { type Dispatch, type SetStateAction, useEffect, useEffectEvent, useState } from 'react'
import { Navigation } from '../../../base/app/routes/navigation'
import type { Route } from '../../../base/app/routes/routeTree'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { profileStore, useProfileStore } from '../../../base/app/stores/profileStore'
import { getLanguageCodeSafe } from '../../../base/app/texts/languageCodes'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import type { Profile } from '../../../base/schemas/profiles'
import type { ParentalProps } from '../../../kit/modals/parental/Parental'
import { Reporting } from '../../../services/diagnostics/reports/Reporting'
import { ActionType } from '../../../services/diagnostics/reports/reportTypes'
import { addProfile, deleteProfile, updateProfile } from '../../../services/profiles/allProfiles'
import { deploymentProfileConfig } from '../../../services/profiles/deploymentProfileConfig'
import { newProfileId } from '../../../services/profiles/newProfile'
import {
  levelOfProfile,
  NO_LEVEL,
  requiredLevelToChangeAgeRating,
  requiredLevelToDeleteProfile,
  requiredLevelToEditCode,
} from '../../../services/profiles/parentalLock'
import { previewLanguage, useLanguagePreview } from './useLanguagePreview'
import {
  canDelete,
  changedProfileSettings,
  type FormValues,
  validateProfileForm,
  valuesOfNewProfile,
  valuesOfProfile,
  withLanguage,
} from './values'

const profilesOfAccount = () => profileStore.getState().allProfiles?.profiles ?? []

const leaveTo = (name: string) => Navigation.reset({ routes: [{ name, params: { fromEditOrAdd: true } }] })

type CodeQuestion = Pick<ParentalProps, 'translation' | 'level' | 'profiles' | 'setParentalApproved'>

/** Creates the setters, once for each form: new ones would re-render the memoized rows of options. */
function settersFor(setValues: Dispatch<SetStateAction<FormValues>>, profile: Profile | undefined) {
  const pressed = new Set<string>()
  const set = (fields: Partial<FormValues>) => {
    for (const name of Object.keys(fields)) pressed.add(name)
    setValues(before => ({ ...before, ...fields }))
  }
  return {
    pressed,
    set,
    setAge: (index: number) => set({ parental: { index } }),
    setScreenSize: (aspectRatio: FormValues['aspectRatio']) => set({ aspectRatio }),
    setClock: (clock: FormValues['clock']) => set({ clock }),
    setLanguage(language: string) {
      previewLanguage(language)
      setValues(before => withLanguage(before, language, profile))
    },
  }
}

export function useProfileFormState(route: Route) {
  const translate = useTranslation()
  const isEditMode = route.name === ScreenNames.Profile_Edit
  const { originalLanguage, commitLanguage } = useLanguagePreview()
  const [profile] = useState(() =>
    isEditMode ? profilesOfAccount().find(({ id }) => id === route.params?.profileId) : undefined,
  )
  const [initialValues] = useState(() => (profile ? valuesOfProfile(profile) : valuesOfNewProfile(originalLanguage)))
  const [values, setValues] = useState(initialValues)
  const [errorMessage, setErrorMessage] = useState<string>()
  const [codeQuestion, setCodeQuestion] = useState<CodeQuestion>()
  const [isDeleting, setDeleting] = useState(false)
  // The highest age level whose code the viewer has entered. For a locked profile, the picker has already asked for the
  // code.
  const [openedLevel, setOpenedLevel] = useState(() => (profile?.locked ? levelOfProfile(profile) : NO_LEVEL))
  const deletable = useProfileStore(({ allProfiles }) => canDelete(profile, allProfiles?.profiles))

  const onOpen = useEffectEvent(() => {
    // Leaves the form if another device has deleted the profile while its tile was still shown.
    if (isEditMode && !profile) leaveTo(ScreenNames.Profiles)
    else if (profile?.language) previewLanguage(profile.language)
  })
  useEffect(() => onOpen(), [])

  const [setters] = useState(() => settersFor(setValues, profile))
  const { set, pressed } = setters

  function create() {
    const hasNewLanguage = values.language !== originalLanguage
    if (hasNewLanguage) commitLanguage(values.language)
    const code = values.code || deploymentProfileConfig().defaultCode
    void addProfile({ ...values, code, id: newProfileId(), audio: getLanguageCodeSafe(values.language) })
    leaveTo(hasNewLanguage ? ScreenNames.Loader : ScreenNames.Profiles)
  }

  function ask(question: Omit<CodeQuestion, 'setParentalApproved'>, onApproved?: () => void) {
    const setParentalApproved = () => {
      setCodeQuestion(undefined)
      setOpenedLevel(Math.max(openedLevel, question.level))
      onApproved?.()
    }
    setCodeQuestion({ ...question, setParentalApproved })
  }

  const codeLevel = profile ? requiredLevelToEditCode(profile) : NO_LEVEL
  const askUnlessOpened = (translation: string, level: number, onApproved: () => void) =>
    level > openedLevel ? ask({ translation, level }, onApproved) : onApproved()

  function update() {
    const id = profile?.id ?? ''
    const fields = profile ? changedProfileSettings(initialValues, values, profile, pressed) : {}
    if (Object.keys(fields).length > 0) void updateProfile(id, fields)
    if (profileStore.getState().selectedProfileId === id && fields.language) commitLanguage(fields.language)
    leaveTo(ScreenNames.Profiles)
  }

  function save() {
    Reporting.sendReport('action', { actionType: isEditMode ? ActionType.EDIT_PROFILE : ActionType.ADD_PROFILE })
    if (isEditMode) update()
    else create()
  }

  return {
    isEditMode,
    profile,
    values,
    ...setters,
    errorMessage,
    codeQuestion,
    isDeleting,
    canDelete: deletable,
    clearError: () => setErrorMessage(undefined),
    /**
     * Locking an existing profile requires a code that opens it, which may be the one that was just entered in the
     * form.
     */
    pressLock() {
      const toggle = () => set({ locked: !values.locked })
      if (!profile || values.locked) return toggle()
      const profiles = profilesOfAccount().map(one => (one.id === profile.id ? { ...one, code: values.code } : one))
      ask({ translation: 'pin_lock_profile', level: levelOfProfile(profile), profiles }, toggle)
    },
    closeCodeQuestion: () => setCodeQuestion(undefined),
    /** Undefined while the code is visible. */
    askForCode: codeLevel > openedLevel ? () => ask({ translation: 'pin_lock_profile', level: codeLevel }) : undefined,
    askToDelete: () =>
      profile && askUnlessOpened('pin_lock_profile', requiredLevelToDeleteProfile(profile), () => setDeleting(true)),
    cancelDeletion: () => setDeleting(false),
    confirmDeletion() {
      setDeleting(false)
      if (!canDelete(profile, profilesOfAccount())) return
      void deleteProfile(profile?.id ?? '')
      leaveTo(ScreenNames.Profiles)
    },
    handleSubmit() {
      const errorKey = validateProfileForm(values, isEditMode ? initialValues : undefined)
      if (errorKey) return setErrorMessage(translate(errorKey))
      askUnlessOpened('pin_age_group', requiredLevelToChangeAgeRating(values.parental.index, profile), save)
    },
  }
}

export type ProfileFormState = ReturnType<typeof useProfileFormState>
