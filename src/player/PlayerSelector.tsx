// The video player's screen: the picture, and over it the controls and whatever else is open.
import { type CSSProperties, useEffect, useState, useSyncExternalStore } from 'react'
import { isPhone, isPWA, isTablet } from '../app/device/platform'
import { s } from '../app/layout/sizes'
import type { Route } from '../app/routes/routeTree'
import { ScreenNames } from '../app/routes/screenNames'
import { playerStore } from '../app/stores/playerStore'
import { testID } from '../app/testId'
import { useReporting } from '../details/service/useReporting'
import { OverlayHost } from '../focus/Overlay'
import { StyleSheet, View } from '../focus/primitives'
import { isPageUpright } from '../host/window/pageRotation'
import { onFullScreenChange, onSizeChange } from '../host/window/windowSize'
import { Controls, ControlsLayout } from './controls/Controls'
import { NextEpisodeOverlay, ResumeOverlay } from './overlays/NextEpisodeOverlay'
import { SleepPrompt } from './overlays/SleepPrompt'
import { StartTimingsChart } from './overlays/StartTimingsChart'
import { Zapper } from './overlays/Zapper'
import { Panels } from './panels/Panels'
import { Player } from './service/engine/Player'
import { getPlayerScreenElement, getVideoPlaylistElement } from './service/playerScreenElement'
import type { VideoType } from './service/titles/videoTitle'
import { handleEngineEvents } from './session/engineEvents'
import { positionOf } from './session/progress'
import { createSession, isInlineOnPhone, type Session } from './session/session'
import { isRepeatedFailure, onStreamError } from './session/start'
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
  const isUpright = useUprightPage(session)
  // What lies over the picture is placed anew when a phone is turned.
  useSyncExternalStore(onSizeChange, isPageUpright)
  const stream = session.store(state => state.stream)
  const offersNext = session.store(state => state.prepareNextEpisode)
  const isPaused = session.store(state => state.isPaused)
  const { title } = session.store.getState()

  return (
    <View testID={testID('player', type, 'view_container')} style={{ flex: 1, backgroundColor: '#000000' }}>
      {offersNext && title && (
        <NextEpisodeOverlay
          title={title}
          next={neighbourInSession(session, 1)?.unit}
          styling={styling}
          position={positionOf(session)}
          onNext={() => playNeighbour(session, 1)}
          onBack={() => leavePlayer(session)}
        />
      )}
      {/* One element, wherever it lies: a picture that moved to another would start anew. */}
      <View pointerEvents="box-none" style={isUpright ? UPRIGHT_PICTURE : StyleSheet.absoluteFill}>
        <Player
          stream={stream}
          // A list that pauses may have been opened before there was a stream.
          autoplay={!playerStore.getState().pausedIntentionally}
          adsEnabled={route.params?.startType !== 'trailer'}
          handle={session.playerHandle}
          style={offersNext ? cornerWindow() : undefined}
          onReady={handle => handleEngineEvents(session, handle)}
          isErrorKnown={() => isRepeatedFailure(session)}
          onError={error => void onStreamError(session, error)}
        >
          {offersNext && isPaused && <ResumeOverlay styling={styling} onPress={() => playVideo(session)} />}
        </Player>
        {!offersNext && <Controls session={session} styling={styling} screenName={route.name} isBare={isUpright} />}
      </View>
      {isUpright && <ControlsLayout session={session} styling={styling} screenName={route.name} />}
      {type === 'Channels' && <Zapper session={session} />}
      <OverlayHost name="player-portal-host" />
      <Panels session={session} styling={styling} />
      <SleepPrompt session={session} />
      <StartTimingsChart session={session} />
    </View>
  )
}

/** Oldest engines know no aspect ratio. */
const UPRIGHT_PICTURE: CSSProperties = { position: 'relative', flexShrink: 0, width: '100%', paddingTop: '56.25%' }

/** On the whole screen the picture lies on its side, under controls that come and go. */
function useUprightPage({ controls }: Session): boolean {
  const isUpright = useSyncExternalStore(onFullScreenChange, isInlineOnPhone)
  const isTurned = isPWA() && !isUpright
  useEffect(() => {
    if (!isTurned) return
    controls.showControls()
    return controls.hideControls
  }, [isTurned, controls])
  return isUpright
}

function cornerWindow(): CSSProperties {
  const [width, height] = isPhone() || isTablet() ? [350, 197] : [305, 172]
  const frame = { borderRadius: s(4), overflow: 'hidden', backgroundColor: '#000000' }
  // A phone that is held upright has no room beside the texts.
  const place = isPageUpright() ? { top: s(50), right: s(30) } : { right: s(50), bottom: s(70) }
  return { position: 'absolute', width: s(width), height: s(height), ...place, ...frame }
}
