// The page behind every audio player's route. It plays nothing itself: it starts the service and draws a layout.
import { type ComponentType, Suspense, useCallback, useLayoutEffect, useState } from 'react'
import { isPhone, isWebBased } from '../../app/device/platform'
import { findContentAdapter } from '../../app/items/contentAdapters'
import { setPlayerFullScreen } from '../../app/layout/fullScreen'
import { lazyComponent } from '../../app/lazyCode/lazyComponent'
import { playerRegistry } from '../../app/registries'
import { useBackHandler, useFocusEffectBackHandler } from '../../app/routes/backHandler'
import { Navigation } from '../../app/routes/navigation'
import { useFocusEffect } from '../../app/routes/page'
import type { Route } from '../../app/routes/routeTree'
import { useAppStore } from '../../app/stores/appStore'
import { contentStore } from '../../app/stores/contentStore'
import { useProfileStore } from '../../app/stores/profileStore'
import { cancelPendingMiniPlayerPresses } from '../../content/playback/miniPlayerPress'
import type { PlaybackQueue } from '../../content/playback/PlaybackQueue'
import { PageType } from '../../diagnostics/service/reports/reportTypes'
import { ErrorBoundary } from '../../focus/ErrorBoundary'
import { ActivityIndicator, View } from '../../focus/primitives'
import { getPlayerScreenElement } from '../../player/service/playerScreenElement'
import { withVideoTextColors } from '../../player/videoTextColors'
import type { PlayerDescriptor } from '../../schemas/descriptor/player'
import { usePageTypeReport } from '../../screen/usePageReport'
import { AudioStandard } from '../landscape/AudioStandard'
import { requestFromNavigation, startOrResume, startPlayer } from '../service/audioService'
import { audioStore } from '../service/audioStore'
import type { AudioPlayerType, StartRequest } from '../service/audioTypes'
import { openFullAudioPlayer } from '../service/openFullAudioPlayer'
import { useIsVideoFullScreen } from './EpisodeVideo'
import type { AudioLayoutProps } from './layoutProps'
import { useLeavePlayerPrompt } from './useLeavePlayerPrompt'

const REPORTED_FROM_SECONDS = 61

/** What a tile, a details page or the start of a playlist has left behind. A shuffled start counts once. */
function takeRequest(type: AudioPlayerType): StartRequest | undefined {
  if (type !== 'Playlist') {
    const request = requestFromNavigation(type)
    return request.contentState?.item ? request : undefined
  }
  const { playlistNav } = contentStore.getState()
  const { queue, launchedShuffled = false } = playlistNav
  if (launchedShuffled) contentStore.setState({ playlistNav: { ...playlistNav, launchedShuffled: false } })
  return queue ? { type, contentState: { queue: queue as PlaybackQueue }, launchedShuffled } : undefined
}

export const AudioStandardVertical = lazyComponent(
  () => import('../portrait/AudioStandardVertical'),
  'AudioStandardVertical',
)

export const PlayerUI = lazyComponent(() => import('../fullScreen/PlayerUI'), 'PlayerUI')

/** An operator may leave the player's screen out. */
const AS_IT_COMES: PlayerDescriptor = {}

function layoutFor(type: AudioPlayerType, element: PlayerDescriptor): ComponentType<AudioLayoutProps> {
  return playerRegistry.get(type === 'Feed' ? 'Feed Standard' : element.type) ?? AudioStandard
}

type Props = {
  route: Route
  type: string
  phoneLayout?: ComponentType<AudioLayoutProps>
}

export function AudioPlayerScreen({ phoneLayout = AudioStandardVertical, ...props }: Props) {
  const [route] = useState(props.route)
  const [type] = useState(props.type as AudioPlayerType)
  const element = useAppStore(() => getPlayerScreenElement(type) ?? AS_IT_COMES)
  const hasProfile = useProfileStore(state => Boolean(state.currentProfile.id))
  const { requestLeave, prompt } = useLeavePlayerPrompt({
    modalType: type === 'Feed' ? 'leaving_feedsplayer' : 'leaving_audioplayer',
    element,
  })
  // Until then the service still names what played before.
  const [isStarted, setStarted] = useState(false)
  usePageTypeReport(
    findContentAdapter(type)?.uiConfig.audioReportingPageType ?? PageType.MUSIC_PLAYER,
    REPORTED_FROM_SECONDS,
  )

  useLayoutEffect(() => {
    cancelPendingMiniPlayerPresses()
    const request = takeRequest(type)
    const afterPurchase = () => request && startPlayer(request) && openFullAudioPlayer()
    const play = route.params?.keepsPause ? startPlayer : startOrResume
    if (request && play(request, afterPurchase)) setStarted(true)
    else Navigation.goBack()
  }, [type, route])

  // Stopped while another page covered it, the player has nothing to show on the way back.
  useFocusEffect(
    useCallback(() => {
      if (isStarted && !audioStore.getState().type) Navigation.goBack()
    }, [isStarted]),
  )

  const hasPictureAlone = useIsVideoFullScreen()
  const isReady = isStarted && (hasProfile || !isWebBased())
  const Layout = isReady && (isPhone() ? phoneLayout : layoutFor(type, element))
  return (
    <View testID={`route_${route.name}`} style={{ flex: 1 }}>
      <Suspense fallback={<LayoutOnItsWay requestLeave={requestLeave} />}>
        {Layout && <Layout styling={withVideoTextColors(element)} requestLeave={requestLeave} />}
      </Suspense>
      {isStarted && hasPictureAlone && <PictureAlone />}
      {prompt}
    </View>
  )
}

function PictureAlone() {
  useBackHandler(() => {
    setPlayerFullScreen(false)
    return true
  }, [])
  return (
    <ErrorBoundary place="overlay">
      <Suspense>
        <PlayerUI />
      </Suspense>
    </ErrorBoundary>
  )
}

/** What plays is heard already, and back asks what becomes of it. */
function LayoutOnItsWay({ requestLeave }: Pick<AudioLayoutProps, 'requestLeave'>) {
  useFocusEffectBackHandler(() => {
    requestLeave()
    return true
  }, [requestLeave])
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#000000' }}>
      <ActivityIndicator color="#ffffff" />
    </View>
  )
}
