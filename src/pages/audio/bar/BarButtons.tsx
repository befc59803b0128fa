import { faHeart as faOutlinedHeart } from '@fortawesome/free-regular-svg-icons/faHeart'
import { faBackwardStep } from '@fortawesome/free-solid-svg-icons/faBackwardStep'
import { faExpand } from '@fortawesome/free-solid-svg-icons/faExpand'
import { faForwardStep } from '@fortawesome/free-solid-svg-icons/faForwardStep'
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'
import { faPause } from '@fortawesome/free-solid-svg-icons/faPause'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { faRepeat } from '@fortawesome/free-solid-svg-icons/faRepeat'
import { faShuffle } from '@fortawesome/free-solid-svg-icons/faShuffle'
import { faSquare } from '@fortawesome/free-solid-svg-icons/faSquare'
import type { ButtonStyling } from '../../../kit/components/buttons/buttonLook'
import { getAudioHandle } from '../../../services/audio/audioCore'
import { destroyPlayer } from '../../../services/audio/audioService'
import { useAudioStore } from '../../../services/audio/audioStore'
import { openFullAudioPlayer } from '../../../services/audio/openFullAudioPlayer'
import { repeat, setShuffleSetting } from '../../../services/audio/queue'
import { onNextAudio, onPreviousAudio } from '../../../services/audio/skip'
import { togglePlay } from '../../../services/audio/transport'
import { useFavoriteWatchlist } from '../../../services/profiles/lists/useFavoriteWatchlist'
import { toggleCasting, useCastingStatus } from '../../player/controls/CastingButton'
import { castingIcon } from '../../player/controls/castingIcon'
import { repeatOneIcon } from '../controls/repeatOneIcon'
import { VolumeButton } from '../controls/VolumeButton'
import { nowPlayingCollectionItem } from '../screen/nowPlayingData'
import type { NextPreviousState } from '../screen/useNextPreviousInfo'
import type { AudioControlButton, barSizes } from './barLayout'
import { ControlsButton, type ControlsButtonProps } from './ControlsButton'

type Props = {
  names: AudioControlButton[]
  buttonProps: ReturnType<typeof barSizes>['button'] & { styling: ButtonStyling | undefined }
  neighbours: NextPreviousState
}

const toggleProps = (isOn: boolean) => ({ fill: isOn ? 'green' : undefined, 'aria-pressed': isOn })

export function BarButtons({ names, buttonProps, neighbours: { hasNext, hasPrevious } }: Props) {
  const { type, contentState, paused, onRepeat, isShuffled } = useAudioStore(state => state)
  const { isFavorite, toggleFavorite } = useFavoriteWatchlist(nowPlayingCollectionItem(type, contentState))
  const isCasting = useCastingStatus() !== undefined
  const buttons: Record<Exclude<AudioControlButton, 'Volume'>, ControlsButtonProps> = {
    PlayPause: { icon: paused ? faPlay : faPause, accessibilityLabel: paused ? 'play' : 'pause', onPress: togglePlay },
    FullScreen: { icon: faExpand, accessibilityLabel: 'fullscreen', onPress: openFullAudioPlayer },
    Close: { icon: faSquare, accessibilityLabel: 'stop', onPress: destroyPlayer },
    Cast: {
      icon: castingIcon(),
      accessibilityLabel: 'cast',
      isCastingButton: true,
      ...toggleProps(isCasting),
      onPress: () => toggleCasting(getAudioHandle()),
    },
    Favorite: {
      icon: isFavorite ? faHeart : faOutlinedHeart,
      accessibilityLabel: 'favorite',
      'aria-pressed': isFavorite,
      onPress: toggleFavorite,
    },
    Next: { icon: faForwardStep, accessibilityLabel: 'next', disabled: !hasNext, onPress: onNextAudio },
    Previous: {
      icon: faBackwardStep,
      accessibilityLabel: 'previous',
      disabled: !hasPrevious,
      onPress: onPreviousAudio,
    },
    Repeat: {
      icon: onRepeat === 'one' ? repeatOneIcon : faRepeat,
      accessibilityLabel: 'repeat',
      ...toggleProps(onRepeat !== 'off'),
      onPress: repeat,
    },
    Shuffle: { icon: faShuffle, accessibilityLabel: 'shuffle', ...toggleProps(isShuffled), onPress: setShuffleSetting },
  }
  return names.map(name =>
    name === 'Volume' ? (
      <VolumeButton key={name} {...buttonProps} />
    ) : (
      <ControlsButton key={name} {...buttonProps} {...buttons[name]} />
    ),
  )
}
