// Shows what is playing at the top of a portrait player whose cover has scrolled out of sight.
import { faPause } from '@fortawesome/free-solid-svg-icons/faPause'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { isWebBased } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { s } from '../../../base/app/layout/sizes'
import { a11yProps } from '../../../base/app/testId'
import { Icon } from '../../../kit/components/icons/Icon'
import { Image } from '../../../kit/components/images/Image'
import { Pressable } from '../../../kit/components/Pressable'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { useProgressStyles } from '../../../kit/styles/elementStyles'
import { useAudioStore } from '../../../services/audio/audioStore'
import { onPlayPause } from '../../../services/audio/transport'
import { PlayerText } from '../../player/PlayerText'
import { BlurredCover } from '../swipe/BlurredCover'
import { ProgressFill } from '../swipe/ProgressFill'
import { useNowPlayingSlot } from '../swipe/useNowPlayingSlot'

/**
 * In milliseconds, and the same for all three transitions, so that fading, moving and hiding end
 * together.
 */
const SLIDE_MS = 180

type Props = {
  /**
   * Set by the scroll position. The bar stays mounted when this is false, since it could not
   * animate its way out otherwise.
   */
  visible: boolean
  title: string
  subtitle: string
  /**
   * Already adjusted to the background by `usePortraitPlayer`, so they are used here as they are.
   */
  colors: { title: string; subtitle: string }
  /** Called for a press on the cover or the texts. */
  onPress: () => void
}

export function PlayerStickyBar({ visible, title, subtitle, colors, onPress }: Props) {
  // Selects the whole state, so any change in the audio store renders the bar again, even while it
  // is hidden.
  const { type, paused, duration } = useAudioStore(state => state)
  // Empty while there is no slot or no image. The small cover is then left out, and the texts move
  // to the left.
  const image = useNowPlayingSlot()?.image ?? ''
  // Used as padding inside the bar, so the blurred cover reaches the top edge of the screen while
  // the texts stay below the status bar.
  const { top } = useSafeAreaInsets()
  const { progress } = useProgressStyles()
  // Clearing `bottom` undoes part of `absoluteFill`, so the bar is only as high as its content.
  // While hidden, it takes no touches and waits a little above its place. The transition of
  // `visibility` keeps it drawn until the fade has ended. The play button stands beside the other
  // pressable area, not inside it, so pausing does not scroll the page. Radio gets no progress
  // line.
  return (
    <View
      testID="audio_portrait_sticky_bar_view_container"
      pointerEvents={visible ? 'auto' : 'none'}
      style={{
        ...StyleSheet.absoluteFill,
        bottom: undefined,
        paddingTop: top,
        opacity: visible ? 1 : 0,
        visibility: visible ? 'visible' : 'hidden',
        transform: `translateY(${visible ? 0 : -s(16)}px)`,
        transition: `opacity ${SLIDE_MS}ms, transform ${SLIDE_MS}ms, visibility ${SLIDE_MS}ms`,
      }}
    >
      <BlurredCover uri={image} blurRadius={isWebBased() ? 50 : 30} transpBlurRadius={5} borderRadius={0} shade={0.4} />
      <View style={{ flexDirection: 'row' }}>
        <Pressable
          {...a11yProps(['audio_portrait', 'sticky_bar', 'button'])}
          focusable={false}
          onPress={onPress}
          style={{
            flex: 1,
            flexDirection: 'row',
            alignItems: 'center',
            gap: s(12),
            padding: s(10),
            paddingLeft: s(16),
          }}
        >
          {image !== '' && <Image uri={image} style={{ width: s(44), height: s(44), borderRadius: s(6) }} />}
          <View style={{ flex: 1 }}>
            <PlayerText size="text-lg" bold numberOfLines={1} style={{ color: colors.title }}>
              {title}
            </PlayerText>
            {subtitle !== '' && (
              <PlayerText size="text-sm" numberOfLines={1} style={{ color: colors.subtitle }}>
                {subtitle}
              </PlayerText>
            )}
          </View>
        </Pressable>
        <Pressable
          {...a11yProps(['audio_portrait', 'sticky_play_pause', 'button'], paused ? 'play' : 'pause')}
          focusable={false}
          onPress={onPlayPause}
          style={{ width: s(60), alignItems: 'center', justifyContent: 'center' }}
        >
          <Icon icon={paused ? faPlay : faPause} color="white" size={getFontSize('text-xl')} />
        </Pressable>
      </View>
      {type !== 'Radio' && <ProgressFill duration={duration} fillColor={progress} height={s(3)} />}
    </View>
  )
}
