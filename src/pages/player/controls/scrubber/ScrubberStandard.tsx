// The seek bar, whose keys are handled by the player.
import { type ReactNode, type RefObject, useEffect, useEffectEvent, useRef } from 'react'
import { serviceTimeSeconds } from '../../../../base/app/clocks/serviceClock'
import { isPhone, isTV, isWeb } from '../../../../base/app/device/platform'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { useDeviceStore } from '../../../../base/app/stores/deviceStore'
import { playerStore } from '../../../../base/app/stores/playerStore'
import { getTranslation } from '../../../../base/app/texts/texts'
import { Text } from '../../../../kit/components/texts/Text'
import { FocusGroup } from '../../../../kit/focus/FocusGroup'
import { FocusPressable } from '../../../../kit/focus/FocusPressable'
import { getCurrentFocus } from '../../../../kit/focus/focus'
import { View } from '../../../../kit/focus/primitives'
import type { PlayerHandle } from '../../../../services/player/engine/playerHandle'
import { MultiThumbnailView } from './MultiThumbnailView'
import { liveEdgeFraction, pointerToSeekPercent, type ScrubberRange } from './range'
import { timeLabel } from './timeLabel'
import { type PositionSource, usePositionListener } from './usePositionListener'
import { useScrubberPreview } from './useScrubberPreview'
import './scrubber.css'

type Props = ScrubberRange & {
  trackcolor: string
  scrubbedColor: string
  playerHandle: RefObject<PlayerHandle | null>
  /**
   * If given, it replaces the player's time and seek events as the source of the shown position.
   */
  positionSource?: PositionSource
  /** Whether the two times are together or at the two ends of the bar. */
  timePosition?: 'right' | 'apart'
  /** Shown above the bar, beside the times. */
  heading?: ReactNode
  allowThumbnails?: boolean
  /** Without this callback the viewer can't seek on the bar. */
  onSlidingComplete?: (seconds: number) => void
  resetControlsTimeout: () => void
}

/**
 * Successive positions often give the same text, such as 62.1 and 62.9 s with "1:02"; the DOM is
 * then left alone. A label that isn't rendered has a null ref and is skipped.
 */
function setText(label: HTMLElement | null, text: string): void {
  if (label && label.textContent !== text) label.textContent = text
}

/**
 * Draws the bar, the thumb and the times. Positions are written straight to the DOM through refs
 * instead of being kept in state, so playback doesn't render the component at each time update.
 * `usePositionListener` brings the positions to `showPosition`, while `useScrubberPreview` turns
 * pointer events and seeks into the preview, which places the thumbnails and, during a drag, the
 * thumb.
 */
export function ScrubberStandard(props: Props) {
  const { trackcolor, scrubbedColor, playerHandle, positionSource, onSlidingComplete, ...others } = props
  // What is left in `range` after both steps are the fields of `ScrubberRange`. A new prop must be
  // taken out here or above, or it ends up in the range.
  const { timePosition = 'right', allowThumbnails = true, heading, resetControlsTimeout, ...range } = others
  const bar = useRef<HTMLDivElement>(null)
  const thumb = useRef<HTMLDivElement>(null)
  const label = useRef<HTMLDivElement>(null)
  const endLabel = useRef<HTMLDivElement>(null)
  const clock = useDeviceStore(state => state.clockSetting)
  const { preview, pointerProps } = useScrubberPreview({
    range,
    playerHandle,
    positionSource,
    onSlidingComplete,
    resetControlsTimeout,
  })

  const showLiveEdge = () => {
    // An edge of 1 is written as 0, so the stylesheet gets a fraction only while part of a
    // programme is still to come: 0.5 after 1800 of 3600 s, but 0 once it is over and for a title
    // that isn't live.
    const edge = liveEdgeFraction(range, playerStore.getState().liveEdgeSec, serviceTimeSeconds())
    bar.current?.style.setProperty('--edge', String(edge < 1 ? edge : 0))
  }
  const showPosition = (playerPosition: number) => {
    // Only a drag moves the thumb and the label away from the playback position. Hovering shows
    // thumbnails but leaves both where they are.
    const position = preview?.isDragged ? preview.seconds : playerPosition
    bar.current?.style.setProperty('--at', String(pointerToSeekPercent(position, range.totalDuration)))
    showLiveEdge()
    const text = timeLabel(range, position, clock)
    // Relies on the separator that `timeLabel` puts between the times: "20:10 / 21:00" becomes
    // "20:10" and "21:00". The blank label of a title without a duration has no separator, so the
    // end label becomes empty.
    const [first = '', last = ''] = timePosition === 'apart' ? text.split(' / ') : [text]
    setText(label.current, first)
    setText(endLabel.current, last)
    // While the slider has the focus, its value only changes during a seek: a screen reader would read it out every
    // second.
    if (isTV() || (getCurrentFocus() === 'scrubber' && playerStore.getState().seekPosition === null)) return
    thumb.current?.setAttribute('aria-valuetext', text)
    // The JSX below passes a constant 0 for this attribute, so React sees no change in later
    // renders and doesn't overwrite the value written here.
    thumb.current?.setAttribute('aria-valuenow', String(Math.round(position)))
  }
  // The listener also runs after each render, so a new preview, range or clock setting is shown at
  // once, even while playback is paused and no time updates arrive.
  usePositionListener(playerHandle, showPosition, positionSource)
  // Updates the live edge every second, because it also advances while playback is paused.
  const updateLiveEdge = useEffectEvent(showLiveEdge)
  // `live` is the only dependency because the effect event reads the range of the latest render. A
  // change of programme therefore doesn't restart the timer.
  useEffect(() => {
    if (!range.live) return
    const timer = setInterval(() => updateLiveEdge(), 1000)
    return () => clearInterval(timer)
  }, [range.live])

  const size = s(isWeb() ? 10 : 15)
  const filled = { backgroundColor: scrubbedColor }
  const thumbProps = { className: 'scrubber-thumb', style: { ...filled, width: size, height: size, fontSize: size } }
  const sizeClass = isPhone() ? (range.live ? 'text-xxs' : 'text-xs') : range.live ? 'text-base' : 'text-lg'
  const timeStyle = {
    color: '#ffffff',
    fontSize: getFontSize(sizeClass),
    fontVariantNumeric: 'tabular-nums',
    whiteSpace: 'nowrap',
  } as const
  // Rendered in one of two places: above the bar with a heading, below it without one. The
  // conditions exclude each other, so each label ref has a single element.
  const textLine = (
    <View
      style={{
        flexDirection: 'row',
        justifyContent: timePosition === 'apart' || heading ? 'space-between' : 'flex-end',
        alignItems: 'flex-end',
        gap: s(16),
        marginBottom: heading ? 0 : s(7),
      }}
    >
      {heading}
      <Text ref={label} testID="player_time_label" style={timeStyle} />
      {timePosition === 'apart' && <Text ref={endLabel} testID="player_end_time_label" style={timeStyle} />}
    </View>
  )
  // On a television the thumb can get the focus even before a duration is known; elsewhere it
  // needs a duration above 0. If the viewer can't seek, the thumb is a plain view without the ref,
  // and the ARIA updates in `showPosition` find null and do nothing.
  return (
    <FocusGroup trapFocusLeft trapFocusRight>
      {preview && allowThumbnails && <MultiThumbnailView playerHandle={playerHandle} time={preview.seconds} />}
      {heading && textLine}
      <View ref={bar} testID="player_scrubber" className="scrubber" style={{ paddingVertical: s(8) }} {...pointerProps}>
        <View style={{ height: s(heading ? 3 : 5), borderRadius: s(6), backgroundColor: trackcolor }}>
          <View className="scrubber-live" style={filled} />
          <View className="scrubber-played" style={filled} />
        </View>
        {onSlidingComplete && (isTV() || range.totalDuration > 0) ? (
          <FocusPressable
            {...thumbProps}
            ref={thumb}
            role="slider"
            {...(!isTV() && {
              'aria-label': getTranslation('time_bar'),
              'aria-valuemin': 0,
              'aria-valuemax': Math.round(range.totalDuration),
              'aria-valuenow': 0,
            })}
            focusOptions={{
              focusKey: 'scrubber',
              nextFocusDown: 'player-button-row',
              nextFocusUp: ['program_selector', 'skip-intro'],
            }}
          />
        ) : (
          range.totalDuration > 0 && <View {...thumbProps} />
        )}
      </View>
      {!heading && textLine}
    </FocusGroup>
  )
}
