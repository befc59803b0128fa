// The layer over the picture: notices, the controls while they show, and what a finger or a mouse does on the picture.
import type { MouseEvent } from 'react'
import { isTV, isWebBased } from '../../app/device/platform'
import { playerRegistry } from '../../app/registries'
import { playerStore, usePlayerStore } from '../../app/stores/playerStore'
import { GradientOverlay } from '../../components/gradients/GradientOverlay'
import { FocusPressable } from '../../focus/FocusPressable'
import { StyleSheet, View } from '../../focus/primitives'
import type { PlayerDescriptor } from '../../schemas/descriptor/player'
import { AdProgress } from '../overlays/AdProgress'
import { Notices } from '../overlays/Notices'
import type { Session } from '../session/session'
import { toggleFullScreen, usePlayerLayoutProps } from './usePlayerLayoutProps'
import { VideoStandard } from './VideoStandard'

type Props = { session: Session; styling: PlayerDescriptor; screenName: string }

/** It fades upwards too: an edge would cut through the ad. */
const AD_SCRIM = { top: '70%', WebkitMaskImage: 'linear-gradient(transparent, #000000)' }

export function Controls(props: Props) {
  const { session, styling } = props
  const hasPanel = session.store(state => state.panel !== undefined)
  const adsPlaying = usePlayerStore(state => state.adsPlaying)
  // Browsers and web televisions keep the ad's two buttons in view.
  const isWebAd = adsPlaying && isWebBased()
  const isShown = (usePlayerStore(state => state.showControls) || isWebAd) && !hasPanel
  const isSkippable = usePlayerStore(state => state.adBreak?.skippable === true)
  const { showControls, hideControls } = session.controls

  // With a mouse, moving shows them already; with a remote, the keys do.
  const onClick = (event: MouseEvent) => {
    if (isWebBased() && !isTV()) {
      if (event.detail === 2) toggleFullScreen(session)
    } else if (playerStore.getState().showControls) hideControls()
    else showControls()
  }

  return (
    <View
      testID="player_controls_view_container"
      className={`player-surface${isShown || hasPanel ? '' : ' player-idle'}`}
      style={StyleSheet.absoluteFill}
      onMouseMove={isWebBased() ? showControls : undefined}
    >
      <View testID="player_toggle_area" style={StyleSheet.absoluteFill} onClick={onClick}>
        {/* The picture itself has the focus while nothing is drawn over it. */}
        {!isShown && !hasPanel && !isSkippable && (
          <FocusPressable
            focusOptions={{ focusKey: 'player-picture', standsIn: true, hasPreferredFocus: true }}
            style={StyleSheet.absoluteFill}
          />
        )}
      </View>
      <Notices session={session} />
      {isShown && (
        <View className="player-fade-in" pointerEvents="box-none" style={StyleSheet.absoluteFill}>
          {isWebAd ? <GradientOverlay type="player-ad" style={AD_SCRIM} /> : <GradientOverlay type="player-standard" />}
          <Layout {...props} />
        </View>
      )}
      {adsPlaying && (
        <AdProgress styling={styling} takesFocus={!isShown} onSkip={() => session.playerHandle.current?.skipAd()} />
      )}
    </View>
  )
}

function Layout({ session, styling, screenName }: Props) {
  const Chosen = playerRegistry.get(styling.type) ?? VideoStandard
  return <Chosen {...usePlayerLayoutProps(session, styling, screenName)} />
}
