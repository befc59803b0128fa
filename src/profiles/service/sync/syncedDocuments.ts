// The two kinds of document, each as the queue needs it: how it is read, changed, written and shown.
import { findContentAdapter } from '../../../app/items/contentAdapters'
import { authStore } from '../../../app/stores/authStore'
import { contentStore } from '../../../app/stores/contentStore'
import { profileStore } from '../../../app/stores/profileStore'
import { toastStore } from '../../../app/stores/toastStore'
import { viewerKey } from '../../../app/stores/viewer'
import { filterMenus } from '../../../content/catalogue/menus'
import { Reporting } from '../../../diagnostics/service/reports/Reporting'
import { wasCreationRefused } from '../../../playlists/service/playlistModel'
import type { AllProfiles, ProfileData } from '../../../schemas/profiles'
import { stampOwnDevicePerfProfile } from '../devices'
import { ALL_PROFILES_FILE, profileFile } from '../documents/fileNames'
import { noteWritten } from '../documents/knownDocuments'
import { type DocumentRef, writeLocalCopy } from '../documents/localCopies'
import { readAllProfiles, readProfileData } from '../documents/storedDocuments'
import { createNewProfileStripped } from '../newProfile'
import { getOwner } from '../owner'
import { refreshProfileCategories } from '../selection/profileCategories'
import { uploadFile } from '../storage/objectStorage'
import { applyAccountChange } from './applyAccountChange'
import { applyProfileChange, isFavoriteMember } from './applyProfileChange'
import type { DocumentChange, PendingChange } from './changes'
import { resolveConflicts, type TimestampedDocument, withChangeTimes } from './lastWriteWins'
import { shareStructure } from './shareStructure'
import { isUnseenRewind } from './unseenPositions'

export interface SyncedDocument<Content extends object = object> {
  readonly ref: DocumentRef
  /** Nothing when it is missing; rejects when the read failed. */
  read(): Promise<Content | undefined>
  /** What stands in for a missing one. */
  blank(): Content
  apply(content: Content, change: PendingChange): Content | undefined
  write(content: Content): Promise<void>
  /** What the stores hold of it: nothing once another profile or account is current. */
  shown(): Content | undefined
  /** Does nothing when another profile or account is current. */
  show(content: Content): void
  /** Hears that a document was read and shows now, with all that other devices have changed, and what showed before. */
  onRefreshed?(before: Content | undefined): void
  /** Hears of a change that is stored now. */
  onWritten?(before: Content, change: DocumentChange, after: Content): void
}

export const documentAt = ({ owner, profileId }: DocumentRef): SyncedDocument =>
  profileId ? profileDocument(owner, profileId) : accountDocument(owner)

export function accountDocument(owner: string): SyncedDocument<AllProfiles> {
  const shown = () => (owner === getOwner() && profileStore.getState().allProfiles) || undefined
  return {
    ref: { owner },
    read: () => readAllProfiles(owner),
    // A storage that has lost the file costs neither profiles nor purchases. Without a list of them the account is new.
    blank: () => shown() ?? { devices: [], lastChanges: { since: 0, times: {} } },
    apply: applyAccountChange,
    async write(content) {
      const devices = stampOwnDevicePerfProfile(content.devices ?? [])
      await uploadFile(ALL_PROFILES_FILE, { ...content, devices }, owner)
      // That of a new account begins with its devices.
      if (content.profiles) noteWritten(owner, ALL_PROFILES_FILE)
    },
    shown,
    show(content) {
      const next = shareStructure(shown(), content)
      if (owner !== getOwner() || next === shown()) return
      const viewer = viewerKey(profileStore.getState())
      profileStore.getState().setAllProfiles(next)
      authStore.setState({ devices: next.devices ?? [] })
      // Under another age level a menu may have lost all that it held, or found its first title.
      if (viewerKey(profileStore.getState()) !== viewer) filterMenus()
    },
  }
}

/** What the profile's own categories are made of. Its own presses show in them already. */
const CATEGORY_PARTS = ['favorites', 'watchings', 'haveFavorites', 'haveWatchlist', 'customCategories'] as const

export function profileDocument(owner: string, profileId: string): SyncedDocument<ProfileData> {
  const held = (): ProfileData | undefined => {
    const { profileStripped } = profileStore.getState()
    if (owner !== getOwner() || profileStripped?.id !== profileId) return undefined
    return { ...profileStripped, recommendations: contentStore.getState().recommendations }
  }
  const position = () => profileStore.getState().allProfiles?.profiles?.findIndex(({ id }) => id === profileId) ?? 0
  return {
    ref: { owner, profileId },
    read: () => readProfileData(owner, profileId),
    // A storage that has lost the file doesn't cost the viewer the lists that are on the screen.
    blank: () => held() ?? createNewProfileStripped(profileId, position()),
    apply: applyProfileChange,
    async write(content) {
      await uploadFile(profileFile(profileId), content, owner)
      noteWritten(owner, profileFile(profileId))
    },
    shown: held,
    show(content) {
      const shown = held()
      // The place in the list is the picker's word; the stored one may be old.
      const next = shown && shareStructure(shown, { ...content, index: shown.index })
      if (next !== shown) profileStore.getState().setProfileStripped(next)
    },
    onRefreshed(before) {
      const now = held()
      if (now && CATEGORY_PARTS.some(part => now[part] !== before?.[part])) refreshProfileCategories(now)
    },
    onWritten(before, change, after) {
      if (owner !== getOwner()) return
      // Another device has made the last ones in the meantime.
      if (change.kind === 'playlist' && wasCreationRefused(after.playlists, change.mutation)) {
        toastStore.getState().showToast('error', 'error', { subtitle: 'playlist_limit_reached' })
      }
      if (change.kind !== 'favorite') return
      const adapter = findContentAdapter(change.contentType)
      if (!adapter || isFavoriteMember(before, adapter, change.id) === change.desired) return
      Reporting.sendReport('action', { actionType: change.desired ? 'Add Favorite' : 'Delete Favorite' })
    },
  }
}

/**
 * The document after a change, with its time; the same one where somebody has changed the same thing since. Nothing for a
 * change that this version doesn't know.
 */
export function withChange<Content extends TimestampedDocument>(
  document: SyncedDocument<Content>,
  content: Content,
  change: PendingChange,
): Content | undefined {
  const due = resolveConflicts(content, change)
  if (!due || isUnseenRewind(due, content)) return content
  const after = document.apply(content, due)
  const changed = after && shareStructure(content, after)
  return changed && changed !== content ? withChangeTimes(changed, due) : changed
}

/** The document as the viewer is to see it while these changes wait. Counts come only once they are stored. */
export const withPendingChanges = <Content extends TimestampedDocument>(
  document: SyncedDocument<Content>,
  content: Content,
  changes: PendingChange[],
): Content =>
  changes
    .filter(({ kind }) => kind !== 'genresWatched')
    .reduce((shown, change) => withChange(document, shown, change) ?? shown, content)

/** An answer that comes after the sign-out leaves nothing on the device. */
export function saveLocalCopyIfSignedIn(ref: DocumentRef, content: object): void {
  if (ref.owner === getOwner()) void writeLocalCopy(ref, content)
}
