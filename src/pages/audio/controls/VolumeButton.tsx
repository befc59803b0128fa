// A volume button with a slider that is visible while the button has the focus. On tablets it is also visible at first.
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { faVolumeHigh } from '@fortawesome/free-solid-svg-icons/faVolumeHigh'
import { faVolumeXmark } from '@fortawesome/free-solid-svg-icons/faVolumeXmark'
import { type PointerEvent, useState } from 'react'
import { isTablet } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { pointerOffsetOnBar } from '../../../base/host/window/pageRotation'
import { ButtonFrame } from '../../../kit/components/buttons/ButtonFrame'
import type { ButtonStyling } from '../../../kit/components/buttons/buttonLook'
import { Icon } from '../../../kit/components/icons/Icon'
import { type Style, View } from '../../../kit/focus/primitives'
import { getAudioHandle } from '../../../services/audio/audioCore'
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

export function VolumeButton(props: Props) {
  const { icon = faVolumeHigh, fill, iconSize, buttonRadius, buttonPadding, styling, style } = props
  const { iconColor = '#ffffff', borderRadius = buttonRadius, ...box } = usePlayerButtonStyling(styling) ?? {}
  const [volume, setVolume] = useState(() => getAudioHandle().volume)
  const [expanded, setExpanded] = useState(isTablet)
  const [knobDimension, trackWidth] = [s(8), s(30)]
  const buttonSize = iconSize + 2 * buttonPadding
  const color = fill ?? iconColor
  const sliderPart = { position: 'absolute', backgroundColor: `var(--content-color, ${color})` } as const

  function applyVolume(event: PointerEvent): void {
    const value = pointerToSeekPercent(pointerOffsetOnBar(event).x - knobDimension / 2, trackWidth)
    getAudioHandle().volume = value
    setVolume(value)
  }

  return (
    <ButtonFrame
      testID="audio_volume_button"
      accessibilityLabel={getTranslation('volume')}
      focusOptions={{ focusKey: 'volume' }}
      forbidScaleAnimation
      onFocus={() => setExpanded(true)}
      onBlur={() => setExpanded(false)}
      style={[
        {
          ...box,
          borderRadius,
          flexDirection: 'row',
          minWidth: buttonSize,
          height: buttonSize,
          paddingHorizontal: buttonPadding,
        },
        style,
      ]}
    >
      <Icon icon={volume === 0 ? faVolumeXmark : icon} color={color} size={iconSize} />
      <View
        testID="audio_volume_slider"
        role="slider"
        aria-label={getTranslation('volume')}
        aria-valuenow={Math.round(volume * 100)}
        onPointerDown={event => {
          event.currentTarget.setPointerCapture(event.pointerId)
          applyVolume(event)
        }}
        onPointerMove={event => event.currentTarget.hasPointerCapture(event.pointerId) && applyVolume(event)}
        style={{
          width: expanded ? trackWidth + knobDimension : 0,
          height: '100%',
          marginLeft: expanded ? s(5) : 0,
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
    </ButtonFrame>
  )
}
