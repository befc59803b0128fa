// Turns a chosen profile into the running application: its data, its settings, its menus, and the first page.
import { createSignInGuard } from '../../../account/service/signIn/signInNumber'
import { isTV } from '../../../app/device/platform'
import { restoreSavedRoute } from '../../../app/lazyCode/savedRoute'
import { landingScreen } from '../../../app/routes/landingScreen'
import { Navigation } from '../../../app/routes/navigation'
import { appStore } from '../../../app/stores/appStore'
import { authStore } from '../../../app/stores/authStore'
import { contentStore } from '../../../app/stores/contentStore'
import { deviceStore } from '../../../app/stores/deviceStore'
import { storeJson } from '../../../app/stores/jsonStorage'
import { notificationStore } from '../../../app/stores/notificationStore'
import { profileStore } from '../../../app/stores/profileStore'
import { searchStore } from '../../../app/stores/searchStore'
import { audioPlayer } from '../../../audio/service/audioPlayerContext'
import { filterMenusWithoutContent } from '../../../content/catalogue/menus'
import { Reporting } from '../../../diagnostics/service/reports/Reporting'
import { ActionType } from '../../../diagnostics/service/reports/reportTypes'
import { initializeRegistryCache } from '../../../downloads/service/registry'
import type { Profile, ProfileData } from '../../../schemas/profiles'
import { applyDisplaySettings } from '../displaySettings'
import { drainPendingProfileIntents } from '../documentSync'
import { getLocalProfile, getProfile } from '../profileDocuments'
import { readMissedLists, refreshOnReconnect, syncWithOtherDevices } from './otherDevices'
import { setProfileCategories } from './profileCategories'
import { pruneStaleProfileData } from './pruneStaleProfileData'
import { askAboutRailOrder } from './railOrderQuestion'

type Selection = {
  /** What opened the application leads on by itself as soon as a profile is current. */
  hasLaunchIntent?: boolean
  /** Whether the profile wants its rails ordered by its taste. */
  askAboutRailOrder: () => Promise<boolean>
  /** The viewer has thought better of it. */
  signal: AbortSignal
}

const isOnline = () => deviceStore.getState().isConnectedToNetwork

/** The place in the account's document, which may have changed since the profile was shown. */
const indexOfProfile = ({ id }: Profile): number =>
  profileStore.getState().allProfiles?.profiles?.findIndex(profile => profile.id === id) ?? -1

/** The lock is the caller's business. */
export async function selectProfile(profile: Profile, selection: Selection): Promise<void> {
  const { hasLaunchIntent, signal } = selection
  const isSameSignIn = createSignInGuard()
  const isWanted = () => isSameSignIn() && !signal.aborted

  if (!isTV()) await initializeRegistryCache()
  const read = await getProfile(profile.id ?? '').catch(() => undefined)
  // Empty lists do no harm: only changes are ever sent, never a held document.
  const document = read ?? (await getLocalProfile(profile.id ?? ''))
  if (!isWanted()) return
  makeCurrent(profile, { ...document, id: profile.id, index: indexOfProfile(profile) })
  if (!read && isOnline()) void readMissedLists()

  if (hasLaunchIntent && !notificationStore.getState().pendingIntent) return
  await askAboutRailOrder(profile, selection.askAboutRailOrder)
  if (isWanted()) openFirstPage()
}

// Menus are filtered by the level of the current profile, and the categories are named in its language.
function makeCurrent(profile: Profile, document: ProfileData): void {
  const { selectedProfileId: before } = profileStore.getState()
  const isAnother = before !== '' && before !== document.id
  // What was heard, looked for and browsed belongs to the profile before.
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

/** What the assistant told another profile, perhaps in an earlier run. What was asked before the sign-in stays. */
function forgetConversation(profileId: string | undefined): void {
  const asker = contentStore.getState().lastAiMessage?.profileId
  if (asker && asker !== profileId) contentStore.setState({ lastAiMessage: undefined })
}

function applyLanguage({ language }: Profile): void {
  const languages = appStore.getState().application.settings?.languages ?? []
  const offered = languages.find(({ name }) => name === language)
  // The operator may have given up the profile's language since.
  if (!language || (languages.length > 0 && !offered)) return
  void storeJson('Selected_Language', language)
  const speak = (code: string | undefined) =>
    appStore.setState({ selectedLanguage: language, ...(code && { selectedLanguageCode: code, iso2: code }) })
  speak(offered?.code)
  void codeOf(language, offered?.code).then(code => {
    void storeJson('Selected_Language_Code', code)
    if (!offered?.code && appStore.getState().selectedLanguage === language) speak(code)
  })
}

/** The list of all languages is large, and the start needs it only for one that the operator doesn't name. */
const codeOf = async (language: string, given: string | undefined): Promise<string> =>
  given || (await import('../../../app/texts/languageCodes')).getLanguageCodeSafe(language)

function openFirstPage(): void {
  Navigation.reset({ routes: [{ name: landingScreen() }] })
  restoreSavedRoute()
}
