// The page of the video player.
import { type CSSProperties, useEffect, useState, useSyncExternalStore } from 'react'
import { isPhone, isPWA, isTablet } from '../../base/app/device/platform'
import { s } from '../../base/app/layout/sizes'
import type { Route } from '../../base/app/routes/routeTree'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { playerStore } from '../../base/app/stores/playerStore'
import { testID } from '../../base/app/testId'
import { isPagePortrait } from '../../base/host/window/pageRotation'
import { onFullScreenChange, onSizeChange } from '../../base/host/window/windowSize'
import { OverlayHost } from '../../kit/focus/Overlay'
import { StyleSheet, View } from '../../kit/focus/primitives'
import { useReporting } from '../../services/diagnostics/reports/useReporting'
import { Player } from '../../services/player/engine/Player'
import { getPlayerScreenElement, getVideoPlaylistElement } from '../../services/player/playerScreenElement'
import type { VideoType } from '../../services/player/titles/videoTitle'
import { Controls, ControlsLayout } from './controls/Controls'
import { NextEpisodeOverlay, ResumeOverlay } from './overlays/NextEpisodeOverlay'
import { SleepPrompt } from './overlays/SleepPrompt'
import { StartTimingsChart } from './overlays/StartTimingsChart'
import { Zapper } from './overlays/Zapper'
import { Panels } from './panels/Panels'
import { handleEngineEvents } from './session/engineEvents'
import { positionOf } from './session/progress'
import { createSession, isInlineOnPhone, type Session } from './session/session'
import { onStreamError } from './session/start'
import { leavePlayer, neighbourInSession, playNeighbour } from './session/switchTitle'
import { playVideo } from './session/transport'
import { usePlayerLifecycle, useRemoteEvents } from './session/usePlayerLifecycle'
import { withVideoTextColors } from './videoTextColors'
import './player.css'

export function PlayerSelector({ route, type }: { route: Route; type: string }) {
  const isPlaylist = route.name === ScreenNames.Playlist_Player
  const [session] = useState(() => createSession(type as VideoType, isPlaylist))
  const [styling] = useState(() =>
    withVideoTextColors((isPlaylist ? getVideoPlaylistElement() : getPlayerScreenElement(type)) ?? {}),
  )
  usePlayerLifecycle(session, route)
  useRemoteEvents(session)
  useReporting({ type })
  const isInline = useInlineOnPhone(session)
  // Re-renders when `isPagePortrait()` changes, because controls and panels depend on it.
  useSyncExternalStore(onSizeChange, isPagePortrait)
  const stream = session.store(state => state.stream)
  const showsNextEpisode = session.store(state => state.prepareNextEpisode)
  const isPaused = session.store(state => state.isPaused)
  const { title } = session.store.getState()

  return (
    <View testID={testID('player', type, 'view_container')} style={{ flex: 1, backgroundColor: '#000000' }}>
      {showsNextEpisode && title && (
        <NextEpisodeOverlay
          title={title}
          next={neighbourInSession(session, 1)?.unit}
          styling={styling}
          position={positionOf(session)}
          onNext={() => playNeighbour(session, 1)}
          onBack={() => leavePlayer(session)}
        />
      )}
      {/* The parent element stays the same: remounting the player would restart the video. */}
      <View pointerEvents="box-none" style={isInline ? INLINE_VIDEO_STYLE : StyleSheet.absoluteFill}>
        <Player
          stream={stream}
          // Playback doesn't start automatically if it was paused while the stream was loading.
          autoplay={!playerStore.getState().pausedIntentionally}
          adsEnabled={route.params?.startType !== 'trailer'}
          handle={session.playerHandle}
          style={showsNextEpisode ? smallVideoStyle() : undefined}
          onReady={handle => handleEngineEvents(session, handle)}
          onError={error => void onStreamError(session, error)}
        >
          {showsNextEpisode && isPaused && <ResumeOverlay styling={styling} onPress={() => playVideo(session)} />}
        </Player>
        {!showsNextEpisode && (
          <Controls session={session} styling={styling} screenName={route.name} isVideoOnly={isInline} />
        )}
      </View>
      {isInline && <ControlsLayout session={session} styling={styling} screenName={route.name} />}
      {type === 'Channels' && <Zapper session={session} />}
      <OverlayHost name="player-portal-host" />
      <Panels session={session} styling={styling} />
      <SleepPrompt session={session} />
      <StartTimingsChart session={session} />
    </View>
  )
}

/** The padding sets the height of the 16:9 video, as `aspect-ratio` needs Chromium 88. */
const INLINE_VIDEO_STYLE: CSSProperties = { position: 'relative', flexShrink: 0, width: '100%', paddingTop: '56.25%' }

/** Returns whether a phone's browser shows the video above its controls. */
function useInlineOnPhone({ controls }: Session): boolean {
  const isInline = useSyncExternalStore(onFullScreenChange, isInlineOnPhone)
  const isPwaFullScreen = isPWA() && !isInline
  useEffect(() => {
    if (!isPwaFullScreen) return
    controls.showControls()
    return controls.hideControls
  }, [isPwaFullScreen, controls])
  return isInline
}

function smallVideoStyle(): CSSProperties {
  const [width, height] = isPhone() || isTablet() ? [350, 197] : [305, 172]
  const frame = { borderRadius: s(4), overflow: 'hidden', backgroundColor: '#000000' }
  // In portrait the video is above the texts, because there is no room beside them.
  const offsets = isPagePortrait() ? { top: s(50), right: s(30) } : { right: s(50), bottom: s(70) }
  return { position: 'absolute', width: s(width), height: s(height), ...offsets, ...frame }
}
