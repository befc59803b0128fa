// The video player's screen: the picture, and over it the controls and whatever else is open.
import { type CSSProperties, useState } from 'react'
import { isPhone, isTablet } from '../app/device/platform'
import { s } from '../app/layout/sizes'
import type { Route } from '../app/routes/routeTree'
import { testID } from '../app/testId'
import { useReporting } from '../details/service/useReporting'
import { OverlayHost } from '../focus/Overlay'
import { View } from '../focus/primitives'
import { Controls } from './controls/Controls'
import { NextEpisodeOverlay } from './overlays/NextEpisodeOverlay'
import { Zapper } from './overlays/Zapper'
import { Panels } from './panels/Panels'
import { Player } from './service/engine/Player'
import { getPlayerScreenElement } from './service/playerScreenElement'
import type { VideoType } from './service/titles/videoTitle'
import { followEngine } from './session/engineEvents'
import { leavePlayer, neighbour, playNeighbour } from './session/moveOn'
import { positionOf } from './session/progress'
import { createSession } from './session/session'
import { showError } from './session/start'
import { usePlayerLifecycle, useRemoteEvents } from './session/usePlayerLifecycle'
import './player.css'

export function PlayerSelector({ route, type }: { route: Route; type: string }) {
  const [session] = useState(() => createSession(type as VideoType))
  const [styling] = useState(() => getPlayerScreenElement(type) ?? {})
  usePlayerLifecycle(session, route)
  useRemoteEvents(session)
  useReporting({ type })
  const stream = session.store(state => state.stream)
  const offersNext = session.store(state => state.prepareNextEpisode)
  const { title } = session.store.getState()

  return (
    <View testID={testID('player', type, 'view_container')} style={{ flex: 1, backgroundColor: '#000000' }}>
      {offersNext && title && (
        <NextEpisodeOverlay
          title={title}
          next={neighbour(session, 1)?.unit}
          styling={styling}
          position={positionOf(session)}
          onNext={() => playNeighbour(session, 1)}
          onBack={() => leavePlayer(session)}
        />
      )}
      <Player
        stream={stream}
        adsEnabled={route.params?.startType !== 'trailer'}
        handle={session.playerHandle}
        style={offersNext ? cornerWindow() : undefined}
        onReady={handle => followEngine(session, handle)}
        onError={error => showError(session, error)}
      />
      {!offersNext && <Controls session={session} styling={styling} screenName={route.name} />}
      {type === 'Channels' && <Zapper session={session} />}
      <OverlayHost name="player-portal-host" />
      <Panels session={session} styling={styling} />
    </View>
  )
}

function cornerWindow(): CSSProperties {
  const [width, height] = isPhone() || isTablet() ? [350, 197] : [305, 172]
  const frame = { borderRadius: s(4), overflow: 'hidden', backgroundColor: '#000000' }
  // A phone that is held upright has no room beside the texts.
  const place = innerHeight > innerWidth ? { top: s(50), right: s(30) } : { right: s(50), bottom: s(70) }
  return { position: 'absolute', width: s(width), height: s(height), ...place, ...frame }
}
