// The two rows of buttons below the seek bar of the portrait player.
import { faHeart as faOutlinedHeart } from '@fortawesome/free-regular-svg-icons/faHeart'
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { faBackwardStep } from '@fortawesome/free-solid-svg-icons/faBackwardStep'
import { faForwardStep } from '@fortawesome/free-solid-svg-icons/faForwardStep'
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'
import { faPause } from '@fortawesome/free-solid-svg-icons/faPause'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { faRepeat } from '@fortawesome/free-solid-svg-icons/faRepeat'
import { faRotateLeft } from '@fortawesome/free-solid-svg-icons/faRotateLeft'
import { faRotateRight } from '@fortawesome/free-solid-svg-icons/faRotateRight'
import { faShuffle } from '@fortawesome/free-solid-svg-icons/faShuffle'
import type { ComponentProps } from 'react'
import { isAndroid } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useIsFeatureEnabled } from '../../../base/app/operator/features'
import { testID } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import { DownloadButton } from '../../../elements/downloads/DownloadButton'
import { NativeCastButton } from '../../../kit/components/buttons/NativeCastButton'
import { RoundPlayerButton } from '../../../kit/components/buttons/RoundPlayerButton'
import { Icon } from '../../../kit/components/icons/Icon'
import { Pressable } from '../../../kit/components/Pressable'
import { View } from '../../../kit/focus/primitives'
import { getAudioHandle } from '../../../services/audio/audioCore'
import { useAudioStore } from '../../../services/audio/audioStore'
import { repeat, setShuffleSetting } from '../../../services/audio/queue'
import { onNextAudio, onPreviousAudio } from '../../../services/audio/skip'
import { onForward, onPlayPause, onRewind } from '../../../services/audio/transport'
import { useNetworkContext } from '../../../services/content/connection/network'
import { getForwardSeekValue, getRewindSeekValue } from '../../../services/player/seekSteps'
import { useFavoriteWatchlist } from '../../../services/profiles/lists/useFavoriteWatchlist'
import { hasCastingButton, toggleCasting, useCastingStatus } from '../../player/controls/CastingButton'
import { castingIcon } from '../../player/controls/castingIcon'
import { PlayerText } from '../../player/PlayerText'
import { changeSpeed, useAudioPlaybackSpeed } from '../controls/playbackSpeed'
import { repeatOneIcon } from '../controls/repeatOneIcon'
import { AUDIO_PLAYER_MODAL_HOST } from '../screen/modalHost'
import type { AudioUIState } from '../screen/useAudioUI'

type Props = { ui: AudioUIState; styling: PlayerDescriptor }

/**
 * Which buttons appear depends on the type of audio: five for albums, playlists, podcasts and
 * feeds, and the middle three for the rest. Those three are previous, play or pause, and next.
 */
export function TransportRow({ ui: { audioType: type, hasNext, hasPrevious }, styling }: Props) {
  const { paused, isShuffled, onRepeat } = useAudioStore(state => state)
  // Excludes `hasSeekButtons`, as no type is in both lists. Shuffle and rewind can therefore share
  // the first place in the row, and repeat and forward the last.
  const hasShuffleAndRepeat = type === 'Albums' || type === 'Playlist'
  const hasSeekButtons = type === 'Podcasts' || type === 'Feed'
  // The given props are spread last, so they can replace the defaults, as the toggles do with the
  // colour.
  const button = (text: string, icon: IconDefinition, props: Partial<ComponentProps<typeof RoundPlayerButton>>) => (
    <RoundPlayerButton
      {...{ styling, text, icon }}
      noMargin
      customDimension={s(46)}
      textVisibility="never"
      color="white"
      {...props}
    />
  )
  // Sets the colour and `aria-pressed` from one value, so that what is seen and what a screen
  // reader announces agree. Repeat counts as on for each setting but `off`, and `one` also changes
  // its icon.
  const toggleProps = (isOn: boolean) => ({ color: isOn ? 'green' : 'white', 'aria-pressed': isOn })
  // In albums, previous and next stay enabled even at the ends. For other types they depend on
  // `hasPrevious` and `hasNext`. The seek steps are read at the press, so a changed step applies
  // without a new render.
  return (
    <View
      testID="audio_portrait_controls_view_container"
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        justifyContent: type === 'Radio' ? 'space-evenly' : 'space-between',
        height: s(60),
        marginTop: s(24),
        paddingHorizontal: '5%',
      }}
    >
      {hasShuffleAndRepeat && button('shuffle', faShuffle, { ...toggleProps(isShuffled), onPress: setShuffleSetting })}
      {hasSeekButtons && button('rewind', faRotateLeft, { onPress: () => onRewind(getRewindSeekValue()) })}
      {button('previous', faBackwardStep, {
        disabled: type !== 'Albums' && !hasPrevious,
        onPress: onPreviousAudio,
      })}
      {button(paused ? 'play' : 'pause', paused ? faPlay : faPause, { onPress: onPlayPause })}
      {button('next', faForwardStep, { disabled: type !== 'Albums' && !hasNext, onPress: onNextAudio })}
      {hasShuffleAndRepeat &&
        button('repeat', onRepeat === 'one' ? repeatOneIcon : faRepeat, {
          ...toggleProps(onRepeat !== 'off'),
          onPress: repeat,
        })}
      {hasSeekButtons && button('forward', faRotateRight, { onPress: () => onForward(getForwardSeekValue()) })}
    </View>
  )
}

/**
 * Speed and casting stand on the left, the favourite and the download on the right. Each button
 * has its own condition, so the row can be partly or wholly empty but keeps its height.
 */
export function SecondaryRow({ ui: { audioType, sharedValues }, styling }: Props) {
  const { favoriteItem, parentData, currentDownloadItem } = sharedValues
  const speed = useAudioPlaybackSpeed()
  // Only undefined means that nothing is cast. Every other status turns the button green.
  const isCasting = useCastingStatus() !== undefined
  const { isFavorite, toggleFavorite } = useFavoriteWatchlist(favoriteItem)
  // The feature is one of two conditions for the heart. The other is a connection, which only
  // items of a feed can do without.
  const allowsFavorites = useIsFeatureEnabled('favorites')
  const { connected } = useNetworkContext()
  // Used for the outer row and for the group on the right. `as const` keeps `row` and `center` as
  // literal types, which the style props require.
  const row = { flexDirection: 'row', alignItems: 'center', gap: s(10) } as const
  // The automatic left margin pushes the second group to the right edge, even when the first
  // buttons are missing. The download needs both the item and its collection. Its confirmation
  // names the host inside the player, so that it opens there and not behind the player.
  return (
    <View style={[row, { height: s(50), marginTop: s(20), marginBottom: s(24), paddingHorizontal: s(24) }]}>
      {(audioType === 'Podcasts' || audioType === 'Feed') && (
        <SmallButton name="speed" content={`${speed}x`} onPress={changeSpeed} />
      )}
      {hasCastingButton() && isAndroid() && <NativeCastButton />}
      {hasCastingButton() && (
        <SmallButton
          name="casting"
          content={castingIcon()}
          color={isCasting ? 'green' : 'white'}
          onPress={() => toggleCasting(getAudioHandle())}
        />
      )}
      <View style={[row, { marginLeft: 'auto' }]}>
        {allowsFavorites && (connected || audioType === 'Feed') && (
          <SmallButton
            name="favorite"
            content={isFavorite ? faHeart : faOutlinedHeart}
            aria-pressed={isFavorite}
            onPress={toggleFavorite}
          />
        )}
        {currentDownloadItem && parentData && (
          <DownloadButton
            styling={styling}
            mediaCollection={parentData}
            mediaAsset={currentDownloadItem}
            variant="audioPlayer"
            removeConfirmHost={{ portalHostName: AUDIO_PLAYER_MODAL_HOST }}
            backgroundColor="transparent"
          />
        )}
      </View>
    </View>
  )
}

type SmallProps = {
  /**
   * Has two uses: as a part of the test id and as the key of the translated label. A new name
   * therefore needs a text as well.
   */
  name: string
  /**
   * A string is drawn as text, such as `1.5x` for the speed, and anything else as an icon.
   */
  content: IconDefinition | string
  /**
   * Applies to icons only. Text keeps the colour of `PlayerText`.
   */
  color?: string
  'aria-pressed'?: boolean
  onPress: () => void
}

/**
 * `onPress` and `aria-pressed` travel in the rest props to the pressable element. They are spread
 * first, so the id, label and style set here win.
 */
function SmallButton({ name, content, color = 'white', ...button }: SmallProps) {
  // Decides three things: what is drawn, the width, which is 56 for text and 46 for an icon before
  // scaling, and the label. For text the label includes the value, so a screen reader reads the
  // current speed and not just the name.
  const isText = typeof content === 'string'
  return (
    <Pressable
      {...button}
      testID={testID('audio_portrait', name, 'button')}
      accessibilityLabel={isText ? `${getTranslation(name)} ${content}` : getTranslation(name)}
      style={{ width: s(isText ? 56 : 46), height: s(46), alignItems: 'center', justifyContent: 'center' }}
    >
      {isText ? (
        <PlayerText size="text-base">{content}</PlayerText>
      ) : (
        <Icon icon={content} color={color} size={getFontSize('text-lg')} />
      )}
    </Pressable>
  )
}
