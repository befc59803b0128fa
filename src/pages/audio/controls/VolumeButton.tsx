// A speaker button that mutes the audio, with a slider beside it. Except on tablets, the slider is only visible while
// the button has the focus.
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { faVolumeHigh } from '@fortawesome/free-solid-svg-icons/faVolumeHigh'
import { faVolumeXmark } from '@fortawesome/free-solid-svg-icons/faVolumeXmark'
import { type PointerEvent, useEffect, useState } from 'react'
import { isTablet } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { pointerOffsetOnBar } from '../../../base/host/window/pageRotation'
import type { ButtonStyling } from '../../../kit/components/buttons/buttonLook'
import { Icon } from '../../../kit/components/icons/Icon'
import { Pressable } from '../../../kit/components/Pressable'
import { focusLook } from '../../../kit/focus/animators'
import { type Style, View } from '../../../kit/focus/primitives'
import { buildAnimator } from '../../../kit/styles/focusAnimators'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { getAudioHandle } from '../../../services/audio/audioCore'
import { noteAudibleVolume, toggleMute, unmute } from '../../../services/audio/muting'
import { pointerToSeekPercent } from '../../player/controls/scrubber/range'
import { usePlayerButtonStyling } from './usePlayerButtonStyling'

type Props = {
  icon?: IconDefinition
  fill?: string
  iconSize: number
  buttonRadius: number
  buttonPadding: number
  styling: ButtonStyling | undefined
  style?: Style
}

const sliderSizes = () => ({ knobDimension: s(8), trackWidth: s(30), marginLeft: s(5) })

/** The width that the button keeps free for its slider, so that opening it moves nothing else. */
export function volumeSliderWidth(): number {
  const { knobDimension, trackWidth, marginLeft } = sliderSizes()
  return marginLeft + trackWidth + knobDimension
}

export function VolumeButton(props: Props) {
  const { icon = faVolumeHigh, fill, iconSize, buttonRadius, buttonPadding, styling, style } = props
  const {
    iconColor = '#ffffff',
    borderRadius = buttonRadius,
    backgroundColor,
    ...border
  } = usePlayerButtonStyling(styling) ?? {}
  const options = useFocusStyles({ elementType: 'Buttons' })
  const look = focusLook(buildAnimator({ options, forbidScaleAnimation: true, background: backgroundColor }), border)
  const [volume, setVolume] = useState(() => getAudioHandle().volume)
  const [isFocused, setFocused] = useState(false)
  // Where this button is missing, as in the full player, nothing would tell why the audio is silent.
  useEffect(() => unmute, [])
  const isOpen = isFocused || isTablet()
  const { knobDimension, trackWidth, marginLeft } = sliderSizes()
  const buttonSize = iconSize + 2 * buttonPadding
  const color = fill ?? iconColor
  const sliderPart = { position: 'absolute', backgroundColor: `var(--content-color, ${color})` } as const

  function applyVolume(event: PointerEvent): void {
    const value = pointerToSeekPercent(pointerOffsetOnBar(event).x - knobDimension / 2, trackWidth)
    getAudioHandle().volume = value
    setVolume(value)
  }

  return (
    <View style={[{ width: buttonSize + volumeSliderWidth(), alignItems: 'flex-end' }, style]}>
      <View
        className={look.className}
        style={{
          ...border,
          ...look.style,
          backgroundColor,
          borderRadius,
          flexDirection: 'row',
          width: buttonSize + (isOpen ? volumeSliderWidth() : 0),
          height: buttonSize,
          transition: 'width 200ms',
        }}
      >
        <View
          testID="audio_volume_slider"
          role="slider"
          aria-label={getTranslation('volume')}
          aria-valuenow={Math.round(volume * 100)}
          onPointerDown={event => {
            event.currentTarget.setPointerCapture(event.pointerId)
            noteAudibleVolume()
            applyVolume(event)
          }}
          onPointerMove={event => event.currentTarget.hasPointerCapture(event.pointerId) && applyVolume(event)}
          style={{
            width: isOpen ? trackWidth + knobDimension : 0,
            marginLeft: isOpen ? marginLeft : 0,
            justifyContent: 'center',
            overflow: 'hidden',
            touchAction: 'none',
            transition: 'width 200ms, margin-left 200ms',
          }}
        >
          <View style={{ ...sliderPart, left: knobDimension / 2, width: trackWidth, height: s(1) }} />
          <View
            style={{
              ...sliderPart,
              left: volume * trackWidth,
              width: knobDimension,
              height: knobDimension,
              borderRadius: '50%',
            }}
          />
        </View>
        <Pressable
          outline
          testID="audio_volume_button"
          accessibilityLabel={getTranslation('volume')}
          aria-pressed={volume > 0}
          focusOptions={{ focusKey: 'volume' }}
          onFocus={() => setFocused(true)}
          onBlur={() => setFocused(false)}
          onPress={() => {
            toggleMute()
            setVolume(getAudioHandle().volume)
          }}
          style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}
        >
          <Icon icon={volume === 0 ? faVolumeXmark : icon} color={color} size={iconSize} />
        </Pressable>
      </View>
    </View>
  )
}
