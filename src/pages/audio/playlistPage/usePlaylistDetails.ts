// The data for the page of a viewer's playlist: from the catalogue, or without a connection from the downloads.
import { useEffect, useRef, useState } from 'react'
import { useMemo } from '../../../base/app/layout/layoutMemo'
import { Navigation } from '../../../base/app/routes/navigation'
import { useIsCovered } from '../../../base/app/routes/page'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { showToast } from '../../../kit/components/toasts/showToast'
import { useNetworkContext } from '../../../services/content/connection/network'
import { resolveOfflinePlaylistRows } from '../../../services/downloads/offlinePlaylists'
import { useRegistryRevision } from '../../../services/downloads/registry'
import {
  type HydratedPlaylistEntry,
  hydratePlaylistEntries,
  type PlaylistUnitRow,
  unitRowsOf,
} from '../../../services/playlists/hydration'
import { ensurePlaylistParents } from '../../../services/playlists/parentsCache'
import { type ResolvedPlaylist, removeUnitFromPlaylist, resolvePlaylist } from '../../../services/playlists/playlists'

/**
 * Serves as the first entry of `typeOptions`, the initial choice and the fallback of `typeFilter`.
 * It is compared by value with the types of the entries, so these lists and comparisons must share
 * this one constant.
 */
export const ALL_FILTER = 'All'

/**
 * With a connection, the playlist is hydrated into entries, which are then flattened into rows.
 * Without one, `entries` stays empty and the rows come from the downloads. Whatever the source,
 * callers read the same `unitRows` and `visibleRows`.
 */
export function usePlaylistDetails(playlistId: string) {
  const stored = useProfileStore(state => state.profileStripped?.playlists)
  // Runs again when the stored playlists change, so a deletion reaches this page as `undefined`,
  // which `useLeaveWhenDeleted` waits for.
  const playlist = useMemo(() => resolvePlaylist(playlistId, stored), [playlistId, stored])
  useLeaveWhenDeleted(playlist)
  const { connected } = useNetworkContext()
  // `epoch` grows after each finished load of titles. The playlist object stays the same then, so
  // without this number the memo below would keep the entries that it built before the titles
  // arrived.
  const { epoch, isEnriching } = useParentTitles(playlist, connected)
  const offlineRows = useOfflineRows(playlistId, playlist?.items, connected)
  const progress = useVisibleProgress()

  // biome-ignore lint/correctness/useExhaustiveDependencies: `epoch` and `progress` change with the data that `hydratePlaylistEntries` reads
  const entries = useMemo(
    (): HydratedPlaylistEntry[] => (playlist && connected ? hydratePlaylistEntries(playlist) : []),
    [playlist, connected, epoch, progress],
  )
  const unitRows = useMemo(() => (connected ? unitRowsOf(entries) : offlineRows), [connected, entries, offlineRows])
  // The set drops repeated types and keeps the order in which they first occur: entries of types
  // A, B, A give All, A, B. Without a connection there are no entries, so All is the only option.
  const typeOptions = useMemo(() => [ALL_FILTER, ...new Set(entries.map(({ metaType }) => metaType))], [entries])
  const [selectedType, setTypeFilter] = useState(ALL_FILTER)
  // The choice can outlive its type, for example when the last entry of that type is removed or
  // the connection drops. The state keeps the choice, but the page shows all rows until the type
  // is among the options again.
  const typeFilter = typeOptions.includes(selectedType) ? selectedType : ALL_FILTER
  const visibleRows = useMemo(
    () => (typeFilter === ALL_FILTER ? unitRows : unitRows.filter(({ type }) => type === typeFilter)),
    [unitRows, typeFilter],
  )
  // The total duration and `hasContent` are based on all rows, not on the visible ones: rows of
  // 200 and 100 seconds give 300 even when the filter hides one. Either entries or rows are enough
  // for `hasContent`, because offline there are rows only.
  return {
    playlist,
    entries,
    unitRows,
    visibleRows,
    typeFilter,
    typeOptions,
    setTypeFilter,
    totalDurationSec: unitRows.reduce((sum, { durationSec }) => sum + durationSec, 0),
    isEnriching,
    hasContent: entries.length > 0 || unitRows.length > 0,
    removeUnit(row: PlaylistUnitRow): void {
      // One call can remove a whole group instead of a single unit, and the result tells which
      // message fits. If nothing was dispatched, the viewer gets no message.
      const { dispatched, removedWholeGroup } = removeUnitFromPlaylist(playlistId, row)
      const subtitle = removedWholeGroup ? 'playlist_remove_group_success' : 'playlist_remove_success'
      if (dispatched) showToast('success', 'success', { subtitle })
    },
  }
}

/** Leaves the page of a deleted playlist as soon as no other page covers it. */
function useLeaveWhenDeleted(playlist: ResolvedPlaylist | undefined): void {
  const isCovered = useIsCovered()
  // Tells a deleted playlist from one that was never found. An id that has not resolved since the
  // page opened does not make the page leave.
  const wasThere = useRef(false)
  useEffect(() => {
    if (playlist) wasThere.current = true
    else if (wasThere.current && !isCovered) {
      // Cleared before leaving, so that a later run of this effect, such as after a change of
      // `isCovered`, cannot go back a second time.
      wasThere.current = false
      Navigation.goBack()
    }
  }, [playlist, isCovered])
}

/** The profile's progress in titles. Changes wait while another page covers this one. */
function useVisibleProgress(): object | undefined {
  const isCovered = useIsCovered()
  const latest = useProfileStore(state => state.currentProfile.watchings)
  const [shown, setShown] = useState(latest)
  // Setting state during the render makes React render again at once with the new value, and the
  // comparison ends this after one round. While the page is covered, the old object stays, so
  // progress made in a player on top does not hydrate the entries again.
  if (!isCovered && shown !== latest) setShown(latest)
  return shown
}

/** Loads the titles that the playlist refers to. */
function useParentTitles(playlist: ResolvedPlaylist | undefined, connected: boolean) {
  const items = playlist?.items
  const isNeeded = connected && (items?.length ?? 0) > 0
  // Remembers for which list the last load finished. Comparing that list with the current one
  // tells whether a load is pending, so a new list counts as loading from its first render,
  // without a flag to reset.
  const [done, setDone] = useState<{ items?: object; epoch: number }>({ epoch: 0 })
  useEffect(() => {
    if (!isNeeded || !items) return
    let isCurrent = true
    void ensurePlaylistParents(items, { needStreams: true }).then(() => {
      // The updater form counts on from the latest epoch, so the effect need not depend on it.
      if (isCurrent) setDone(({ epoch }) => ({ items, epoch: epoch + 1 }))
    })
    // When the list changes or the page closes, a load still under way loses its right to report.
    // Otherwise a slow load for an old list could mark that list as done after the new one.
    return () => {
      isCurrent = false
    }
  }, [items, isNeeded])
  return { epoch: done.epoch, isEnriching: isNeeded && done.items !== items }
}

/**
 * One shared array keeps the reference equal between renders, so the memos that depend on the
 * offline rows do not run again for nothing.
 */
const NO_ROWS: readonly PlaylistUnitRow[] = []

function useOfflineRows(
  playlistId: string,
  items: ResolvedPlaylist['items'] | undefined,
  connected: boolean,
): readonly PlaylistUnitRow[] {
  const revision = useRegistryRevision()
  // The rows are stored with the id they belong to. After a change of playlist, the old rows are
  // then ignored at once, even before the new ones are read.
  const [found, setFound] = useState({ playlistId, rows: NO_ROWS })
  // biome-ignore lint/correctness/useExhaustiveDependencies: reads the rows again when the playlist or the downloads change
  useEffect(() => {
    // With a connection nothing is read, and rows found earlier stay in the state. They go unused,
    // because the caller takes the rows of the entries then.
    if (connected) return
    let isCurrent = true
    void resolveOfflinePlaylistRows(playlistId).then(rows => isCurrent && setFound({ playlistId, rows }))
    return () => {
      isCurrent = false
    }
  }, [playlistId, items, connected, revision])
  return found.playlistId === playlistId ? found.rows : NO_ROWS
}
