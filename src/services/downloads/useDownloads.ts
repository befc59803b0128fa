import { useMemo } from 'react'
import { useCurrentScreenName } from '../../base/app/routes/currentScreen'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { useProfileStore } from '../../base/app/stores/profileStore'
import { type DownloadTask, profileDownloads, registryStore } from './registry'

const NONE: readonly DownloadTask[] = []
const LIBRARY: readonly string[] = [ScreenNames.Library, ScreenNames.Library_Section]

/** The current profile's downloads, or an empty list on pages that don't show them. */
export function useDownloads(): readonly DownloadTask[] {
  const screen = useCurrentScreenName()
  const isShown = screen === ScreenNames.Downloads || LIBRARY.includes(screen)
  const tasks = registryStore(state => (isShown ? state.tasks : NONE))
  const profileId = useProfileStore(state => state.selectedProfileId)
  return useMemo(() => (tasks.length > 0 ? profileDownloads(profileId) : NONE), [tasks, profileId])
}
