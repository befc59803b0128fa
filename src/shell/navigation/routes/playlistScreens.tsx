// The pages and players of playlists.
import { useCallback } from 'react'
import { useIsFeatureEnabled } from '../../../base/app/operator/features'
import { Navigation } from '../../../base/app/routes/navigation'
import { useFocusEffect } from '../../../base/app/routes/page'
import type { Route } from '../../../base/app/routes/routeTree'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useContentStore } from '../../../base/app/stores/contentStore'
import { ScreenWrapper } from '../../../kit/components/ScreenWrapper'
import type { PlaybackQueue } from '../../../services/content/playback/PlaybackQueue'
import { ARTIST_PLAYLIST_ID } from '../../../services/playlists/playingPlaylist'
import { ContentScreen } from './ContentScreen'
import { PlayerScreen } from './PlayerScreen'
import { VideoPlayer } from './VideoPlayer'

type Props = { route: Route }

// A covered page must not redirect.
function useRedirectToHome(isNeeded: boolean): void {
  useFocusEffect(
    useCallback(() => {
      if (isNeeded) Navigation.goHome()
    }, [isNeeded]),
  )
}

function usePlaylistsEnabledGuard(isAlwaysAllowed = false): boolean {
  const hasSettings = useAppStore(({ application }) => application.settings !== undefined)
  const isEnabled = useIsFeatureEnabled('playlists') || isAlwaysAllowed
  useRedirectToHome(hasSettings && !isEnabled)
  return isEnabled
}

export function PlaylistScreen({ route }: Props) {
  return usePlaylistsEnabledGuard() && <ContentScreen route={route} />
}

// The queue is changed in place, so a new `playlistNav` object re-renders the player.
function useCurrentEntry() {
  const { playlistId, queue } = useContentStore(state => state.playlistNav)
  const isEnabled = usePlaylistsEnabledGuard(playlistId === ARTIST_PLAYLIST_ID)
  const entry = (queue as PlaybackQueue<{ type: string }> | undefined)?.current()
  useRedirectToHome(isEnabled && !entry)
  return isEnabled ? entry : undefined
}

/** The `key` gives each entry a new player. */
export function PlaylistPlayerScreen({ route }: Props) {
  const entry = useCurrentEntry()
  if (!entry) return null
  return (
    <ScreenWrapper style={{ flex: 1 }}>
      <VideoPlayer key={entry.id} route={route} type={entry.item.type} />
    </ScreenWrapper>
  )
}

export function PlaylistAudioPlayerScreen({ route }: Props) {
  return useCurrentEntry() && <PlayerScreen route={route} />
}
