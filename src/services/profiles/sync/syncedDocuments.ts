// How the two kinds of synchronised documents, an account's and a profile's, are read, changed, written and shown.
import { findContentAdapter } from '../../../base/app/items/contentAdapters'
import { authStore } from '../../../base/app/stores/authStore'
import { contentStore } from '../../../base/app/stores/contentStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { toastStore } from '../../../base/app/stores/toastStore'
import { viewerKey } from '../../../base/app/stores/viewer'
import type { AllProfiles, ProfileData } from '../../../base/schemas/profiles'
import { filterMenus } from '../../content/catalogue/menus'
import { Reporting } from '../../diagnostics/reports/Reporting'
import { wasCreationRefused } from '../../playlists/model'
import { stampOwnDevicePerfProfile } from '../devices'
import { ALL_PROFILES_FILE, profileFile } from '../documents/fileNames'
import { recordDocumentWritten } from '../documents/knownDocuments'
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
import { isTargetMissing } from './missingTargets'
import { shareStructure } from './shareStructure'
import { isUnintendedRewind } from './unintendedRewinds'

export interface SyncedDocument<Content extends object = object> {
  readonly ref: DocumentRef
  /** Rejects if the read failed. Undefined means that the document counts as missing. */
  read(): Promise<Content | undefined>
  /** The content to begin with if no document was found. */
  initialContent(): Content
  apply(content: Content, change: PendingChange): Content | undefined
  /** Rejects if `isRecent` returns false. */
  write(content: Content, isRecent: () => boolean): Promise<void>
  /** The content in the stores. Undefined if they don't hold this document. */
  shown(): Content | undefined
  /** Updates the stores if this profile or account is current. */
  show(content: Content): void
  /** `before` is the previously shown content. */
  onRefreshed?(before: Content | undefined): void
  /** Also called for a change that had no effect on the document. */
  onWritten?(before: Content, change: DocumentChange, after: Content): void
}

export const getSyncedDocument = ({ owner, profileId }: DocumentRef): SyncedDocument =>
  profileId ? profileDocument(owner, profileId) : accountDocument(owner)

export function accountDocument(owner: string): SyncedDocument<AllProfiles> {
  const shown = () => (owner === getOwner() && profileStore.getState().allProfiles) || undefined
  return {
    ref: { owner },
    read: () => readAllProfiles(owner),
    // If the storage has lost the file, the new one begins with the shown content.
    initialContent: () => shown() ?? { devices: [], lastChanges: { since: 0, times: {} } },
    apply: applyAccountChange,
    async write(content, isRecent) {
      const devices = stampOwnDevicePerfProfile(content.devices ?? [])
      await uploadFile(ALL_PROFILES_FILE, { ...content, devices }, owner, isRecent)
      // If a document without a list of profiles were recorded, later reads would treat it as missing.
      if (content.profiles) recordDocumentWritten(owner, ALL_PROFILES_FILE)
    },
    shown,
    show(content) {
      const next = shareStructure(shown(), content)
      if (owner !== getOwner() || next === shown()) return
      const viewer = viewerKey(profileStore.getState())
      profileStore.getState().setAllProfiles(next)
      authStore.setState({ devices: next.devices ?? [] })
      // Filters the menus again, because another age level may empty a menu, or give an empty one its first titles.
      if (viewerKey(profileStore.getState()) !== viewer) filterMenus()
    },
  }
}

/** The fields that define the profile's own categories. */
const CATEGORY_FIELDS = ['haveFavorites', 'haveWatchlist', 'customCategories'] as const

export function profileDocument(owner: string, profileId: string): SyncedDocument<ProfileData> {
  const getShown = (): ProfileData | undefined => {
    const { profileStripped } = profileStore.getState()
    if (owner !== getOwner() || profileStripped?.id !== profileId) return undefined
    return { ...profileStripped, recommendations: contentStore.getState().recommendations }
  }
  const profileIndex = () => profileStore.getState().allProfiles?.profiles?.findIndex(({ id }) => id === profileId) ?? 0
  return {
    ref: { owner, profileId },
    read: () => readProfileData(owner, profileId),
    // If the storage has lost the file, the new one begins with the shown content.
    initialContent: () => getShown() ?? createNewProfileStripped(profileId, profileIndex()),
    apply: applyProfileChange,
    async write(content, isRecent) {
      await uploadFile(profileFile(profileId), content, owner, isRecent)
      recordDocumentWritten(owner, profileFile(profileId))
    },
    shown: getShown,
    show(content) {
      const shown = getShown()
      // Keeps the shown `index`, because the one in the stored document may be outdated.
      const next = shown && shareStructure(shown, { ...content, index: shown.index })
      if (!next || next === shown) return
      profileStore.getState().setProfileStripped(next)
      if (next.favorites !== shown.favorites || next.watchings !== shown.watchings) refreshProfileCategories(next)
    },
    onRefreshed(before) {
      const refreshed = getShown()
      if (refreshed && CATEGORY_FIELDS.some(field => refreshed[field] !== before?.[field]))
        refreshProfileCategories(refreshed)
    },
    onWritten(before, change, after) {
      if (owner !== getOwner()) return
      // Notifies the viewer if no playlist was created because another device has meanwhile reached the limit.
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

/** Returns `content` itself if newer changes override this one, and undefined if `apply` doesn't support the change. */
export function withChange<Content extends TimestampedDocument>(
  document: SyncedDocument<Content>,
  content: Content,
  change: PendingChange,
): Content | undefined {
  const remaining = resolveConflicts(content, change)
  if (!remaining || isUnintendedRewind(remaining, content)) return content
  const after = document.apply(content, remaining)
  if (after && isTargetMissing(remaining, after)) return content
  // The time is recorded even if nothing else changes, because an older change may still arrive from another device.
  return after && shareStructure(content, withChangeTimes(after, remaining))
}

/** The document as it is shown while these changes are pending. Genre counts are left out. */
export const withPendingChanges = <Content extends TimestampedDocument>(
  document: SyncedDocument<Content>,
  content: Content,
  changes: PendingChange[],
): Content =>
  changes
    .filter(({ kind }) => kind !== 'genresWatched')
    .reduce((shown, change) => withChange(document, shown, change) ?? shown, content)

/** A response that arrives after the sign-out must leave no copy on the device. */
export function saveLocalCopyIfSignedIn(ref: DocumentRef, content: object): void {
  if (ref.owner === getOwner()) void writeLocalCopy(ref, content)
}
