// The mini player of televisions: a card in the corner that shows what is playing, with buttons to stop, pause and open
// the player.
import { faExpand } from '@fortawesome/free-solid-svg-icons/faExpand'
import { faPause } from '@fortawesome/free-solid-svg-icons/faPause'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { faStop } from '@fortawesome/free-solid-svg-icons/faStop'
import { flushSync } from 'react-dom'
import { isTV, isTvOS, isWebTV } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useBackHandler } from '../../../base/app/routes/backHandler'
import { focusNavigationMenu } from '../../../kit/components/buttons/focusNavigationMenu'
import { TileImage } from '../../../kit/components/images/TileImage'
import { Text } from '../../../kit/components/texts/Text'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { setFocus } from '../../../kit/focus/focus'
import { useTVRemoteHandler } from '../../../kit/focus/moving/remote'
import { View } from '../../../kit/focus/primitives'
import { Screen } from '../../../kit/focus/Screen'
import { audioPlayer } from '../../../services/audio/audioPlayer'
import { useAudioStore } from '../../../services/audio/audioStore'
import { openFullAudioPlayer } from '../../../services/audio/openFullAudioPlayer'
import { togglePlay } from '../../../services/audio/transport'
import { getPlayerScreenElement } from '../../../services/player/playerScreenElement'
import { ControlsButton } from '../bar/ControlsButton'
import { BlurredCover } from '../swipe/BlurredCover'
import { THUMBNAIL_OPTIONS } from '../swipe/nowPlaying'
import { useNowPlayingSlot } from '../swipe/useNowPlayingSlot'

const PLAY_PAUSE_KEY = 'mini-player-playpause'
const TRAPPED = { trapFocusUp: true, trapFocusDown: true, trapFocusLeft: true, trapFocusRight: true }

const WIDTH = 267

/** The blur radii for a cover of `THUMBNAIL_OPTIONS.width` pixels, scaled to the width of the card. */
function blurRadii() {
  const stretch = s(WIDTH) / THUMBNAIL_OPTIONS.width
  return {
    blurRadius: stretch * (isTvOS() || isWebTV() ? 50 : isTV() ? 5 : 30),
    transpBlurRadius: stretch * (isTvOS() ? 30 : 5),
  }
}

export function MiniPlayer({ close }: { close: () => void }) {
  const isFeed = useAudioStore(state => state.type === 'Feed')
  const playing = useNowPlayingSlot(isFeed)
  const { top } = useNavigationClearance()

  // The timeout lets the card close before the focus moves.
  function leaveTo(focusMenu: () => void): true {
    close()
    setTimeout(focusMenu)
    return true
  }

  function stop(): void {
    leaveTo(focusNavigationMenu)
    audioPlayer.destroyPlayer()
  }

  useBackHandler(() => leaveTo(() => setFocus('menuitem-audio-miniplayer')), [])
  // Here, these keys only close the card or move the focus: the audio service itself stops, plays or pauses.
  useTVRemoteHandler(({ eventType, eventKeyAction }) => {
    if (eventKeyAction !== 'down') return
    if (eventType === 'stop') leaveTo(focusNavigationMenu)
    else if (['playPause', 'play', 'pause'].includes(eventType)) setFocus(PLAY_PAUSE_KEY)
  })

  if (!playing) return null
  const { title, subtitle, image, aspect } = playing
  return (
    <Screen
      testID="mini_player_view_container"
      focusOptions={{ focusKey: 'mini-player', ...TRAPPED }}
      style={{
        position: 'absolute',
        top: top + s(10),
        right: s(20),
        width: s(WIDTH),
        height: s(48),
        flexDirection: 'row',
        alignItems: 'center',
        gap: s(8),
        paddingHorizontal: s(6),
        borderRadius: s(4),
        overflow: 'hidden',
        backgroundColor: '#000000',
      }}
    >
      <BlurredCover uri={image} {...blurRadii()} borderRadius={s(4)} />
      <TileImage
        uri={image}
        width={Math.round(s(36) * aspect)}
        height={s(36)}
        borderRadius={s(2)}
        contentFit={isFeed ? 'contain' : 'cover'}
        disablePlaceholder
      />
      <View style={{ flex: 1, gap: s(1) }}>
        <Text numberOfLines={1} style={{ color: '#ffffff', fontSize: getFontSize('text-xs'), fontWeight: 'bold' }}>
          {title}
        </Text>
        {subtitle !== '' && (
          <Text numberOfLines={1} style={{ color: '#ffffff', fontSize: getFontSize('text-xxs'), opacity: 0.85 }}>
            {subtitle}
          </Text>
        )}
      </View>
      <Buttons stop={stop} close={close} />
    </Screen>
  )
}

function Buttons({ stop, close }: Record<'stop' | 'close', () => void>) {
  const paused = useAudioStore(state => state.paused)
  const type = useAudioStore(state => state.type)
  const buttonProps = {
    styling: getPlayerScreenElement(type ?? ''),
    iconSize: s(12),
    buttonPadding: (s(24) - s(12)) / 2,
    buttonRadius: s(2),
  }

  // Focuses the page before the player opens, so that the focus returns there when the player closes.
  function expand(): void {
    flushSync(close)
    setFocus('content-screen')
    openFullAudioPlayer()
  }

  return (
    <FocusGroup onBlur={close} style={{ flexDirection: 'row', gap: s(4) }}>
      <ControlsButton
        {...buttonProps}
        icon={faStop}
        accessibilityLabel="stop"
        focusOptions={{ focusKey: 'mini-player-stop', hasPreferredFocus: true, guarded: true }}
        onPress={stop}
      />
      <ControlsButton
        {...buttonProps}
        icon={paused ? faPlay : faPause}
        accessibilityLabel={paused ? 'play' : 'pause'}
        focusOptions={{ focusKey: PLAY_PAUSE_KEY }}
        onPress={togglePlay}
      />
      <ControlsButton {...buttonProps} icon={faExpand} accessibilityLabel="fullscreen" onPress={expand} />
    </FocusGroup>
  )
}
