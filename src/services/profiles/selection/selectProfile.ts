import { isTV } from '../../../base/app/device/platform'
import { restoreSavedRoute } from '../../../base/app/lazyCode/savedRoute'
import { landingScreen } from '../../../base/app/routes/landingScreen'
import { Navigation } from '../../../base/app/routes/navigation'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { contentStore } from '../../../base/app/stores/contentStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { storeJson } from '../../../base/app/stores/jsonStorage'
import { notificationStore } from '../../../base/app/stores/notificationStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { searchStore } from '../../../base/app/stores/searchStore'
import type { Profile, ProfileData } from '../../../base/schemas/profiles'
import { createSignInGuard } from '../../account/signIn/signInGuard'
import { audioPlayer } from '../../audio/audioPlayer'
import { filterMenusWithoutContent } from '../../content/catalogue/menus'
import { Reporting } from '../../diagnostics/reports/Reporting'
import { ActionType } from '../../diagnostics/reports/reportTypes'
import { initializeRegistryCache } from '../../downloads/registry'
import { applyDisplaySettings } from '../displaySettings'
import { drainPendingProfileIntents } from '../documentSync'
import { getLocalProfile, getProfile } from '../profileDocuments'
import { refreshOnReconnect, retryProfileData, syncWithOtherDevices } from './otherDevices'
import { setProfileCategories } from './profileCategories'
import { pruneStaleProfileData } from './pruneStaleProfileData'
import { askAboutRailOrder } from './railOrderQuestion'

type Selection = {
  /**
   * Whether an entry of the television's home screen, or the channel of a reminder, opens once the profile is selected.
   */
  hasLaunchIntent?: boolean
  /** Asks whether the profile's rails should be sorted by its taste. */
  askAboutRailOrder: () => Promise<boolean>
  /** Aborted when the selection is cancelled, or when its page closes. */
  signal: AbortSignal
}

const isOnline = () => deviceStore.getState().isConnectedToNetwork

/** The index in the account's document, which may have changed since the profile was shown. */
const indexOfProfile = ({ id }: Profile): number =>
  profileStore.getState().allProfiles?.profiles?.findIndex(profile => profile.id === id) ?? -1

/** Callers must check the profile's lock. */
export async function selectProfile(profile: Profile, selection: Selection): Promise<void> {
  const { hasLaunchIntent, signal } = selection
  const isSameSignIn = createSignInGuard()
  const isCurrent = () => isSameSignIn() && !signal.aborted

  if (!isTV()) await initializeRegistryCache()
  const read = await getProfile(profile.id ?? '').catch(() => undefined)
  // The profile opens even if its lists can't be read.
  const document = read ?? (await getLocalProfile(profile.id ?? ''))
  if (!isCurrent()) return
  makeCurrent(profile, { ...document, id: profile.id, index: indexOfProfile(profile) })
  if (!read && isOnline()) void retryProfileData()

  if (hasLaunchIntent && !notificationStore.getState().pendingIntent) return
  await askAboutRailOrder(profile, selection.askAboutRailOrder)
  if (isCurrent()) openFirstPage()
}

// The profile and its language are set before the menus and categories, which depend on them.
function makeCurrent(profile: Profile, document: ProfileData): void {
  const { selectedProfileId: before } = profileStore.getState()
  const isAnother = before !== '' && before !== document.id
  // Stops the audio, clears the search and, if another profile was selected before, resets the navigation.
  audioPlayer.destroyPlayer()
  searchStore.getState().reset()
  if (isAnother) contentStore.getState().resetNavigation()
  forgetConversation(document.id)
  if (isOnline()) Reporting.sendReport('action', { actionType: ActionType.SELECT_PROFILE })
  applyDisplaySettings(profile)
  applyLanguage(profile)
  profileStore.getState().setProfile(document)
  profileStore.setState({ selectedProfileId: document.id })
  void drainPendingProfileIntents()
  authStore.setState({ profiled: true })
  appStore.setState(({ application }) => ({ application: { ...application, menus: filterMenusWithoutContent() } }))
  if (isOnline() || isAnother) setProfileCategories(document)
  if (isOnline()) void pruneStaleProfileData()
  else refreshOnReconnect()
  syncWithOtherDevices()
}

/** Removes what the assistant told another profile. */
function forgetConversation(profileId: string | undefined): void {
  const asker = contentStore.getState().lastAiMessage?.profileId
  if (asker && asker !== profileId) contentStore.setState({ lastAiMessage: undefined })
}

function applyLanguage({ language }: Profile): void {
  const languages = appStore.getState().application.settings?.languages ?? []
  const offered = languages.find(({ name }) => name === language)
  // Keeps the current language if the operator no longer offers the profile's.
  if (!language || (languages.length > 0 && !offered)) return
  void storeJson('Selected_Language', language)
  const setLanguage = (code: string | undefined) =>
    appStore.setState({ selectedLanguage: language, ...(code && { selectedLanguageCode: code, iso2: code }) })
  setLanguage(offered?.code)
  void codeOf(language, offered?.code).then(code => {
    void storeJson('Selected_Language_Code', code)
    if (!offered?.code && appStore.getState().selectedLanguage === language) setLanguage(code)
  })
}

/** Loads the list of language codes if the operator gives no code. */
const codeOf = async (language: string, given: string | undefined): Promise<string> =>
  given || (await import('../../../base/app/texts/languageCodes')).getLanguageCodeSafe(language)

function openFirstPage(): void {
  Navigation.reset({ routes: [{ name: landingScreen() }] })
  restoreSavedRoute()
}
