// The viewer's own playlists. Where the operator doesn't allow them, or nothing is left to play, these lead Home.
import { useCallback } from 'react'
import { useIsFeatureEnabled } from '../../app/operator/features'
import { Navigation } from '../../app/routes/navigation'
import { useFocusEffect } from '../../app/routes/page'
import type { Route } from '../../app/routes/routeTree'
import { useAppStore } from '../../app/stores/appStore'
import { useContentStore } from '../../app/stores/contentStore'
import { ScreenWrapper } from '../../components/ScreenWrapper'
import type { PlaybackQueue } from '../../content/playback/PlaybackQueue'
import { ARTIST_PLAYLIST_ID } from '../../playlists/service/playingPlaylist'
import { ContentScreen } from './ContentScreen'
import { PlayerScreen } from './PlayerScreen'
import { VideoPlayer } from './VideoPlayer'

type Props = { route: Route }

// Only from the front: a covered page leads nowhere.
function useHomeInstead(isNeeded: boolean): void {
  useFocusEffect(
    useCallback(() => {
      if (isNeeded) Navigation.goHome()
    }, [isNeeded]),
  )
}

function usePlaylistsEnabledGuard(isNobodys = false): boolean {
  const isKnown = useAppStore(({ application }) => application.settings !== undefined)
  const isEnabled = useIsFeatureEnabled('playlists') || isNobodys
  useHomeInstead(isKnown && !isEnabled)
  return isEnabled
}

export function PlaylistScreen({ route }: Props) {
  return usePlaylistsEnabledGuard() && <ContentScreen route={route} />
}

// The queue itself is changed in place; each step through it writes a new navigation state.
function useCurrentEntry() {
  const { playlistId, queue } = useContentStore(state => state.playlistNav)
  const isEnabled = usePlaylistsEnabledGuard(playlistId === ARTIST_PLAYLIST_ID)
  const entry = (queue as PlaybackQueue<{ type: string }> | undefined)?.current()
  useHomeInstead(isEnabled && !entry)
  return isEnabled ? entry : undefined
}

/** Each entry gets a player of its own. */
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
