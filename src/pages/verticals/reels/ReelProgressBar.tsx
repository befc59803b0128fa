// The progress bar of the visible reel.
import { type RefObject, useEffect, useState } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { useProgressStyles } from '../../../kit/styles/elementStyles'
import type { PlayerHandle } from '../../../services/player/engine/playerHandle'
import { REELS_WHITE } from '../../../services/verticals/reelsLook'
import { useReelsProgress } from '../../../services/verticals/useReelsProgress'
import { useScrubbing } from './useScrubbing'

const TOUCH_HEIGHT = 28
const TRACK_IDLE_HEIGHT = 4
const TRACK_ACTIVE_HEIGHT = 8
const KNOB_SIZE = 18
const READOUT_GAP = 8
const ANIM_MS = 150
/** As long as the interval at which the progress is read. */
const SMOOTHING_MS = 250
/** If the progress changes by more than this share at once, the bar jumps instead of gliding. */
const MAX_SMOOTH_STEP = 0.1

type Props = {
  bottomOffset: number
  playerRef: RefObject<PlayerHandle | null>
  onScrub: (isScrubbing: boolean) => void
  styling: PlayerDescriptor | undefined
}

export function ReelProgressBar({ bottomOffset, playerRef, onScrub, styling }: Props) {
  const progress = useReelsProgress(playerRef)
  const { base, progress: fill, showProgress } = useProgressStyles({ overrides: styling?.override?.progress ?? {} })
  // After a drag, the bar shows the chosen position before the player reports it.
  const [shown, setShown] = useState({ progress, fraction: progress, isSmooth: false })
  const { scrub, handlers } = useScrubbing(playerRef, fraction => setShown({ progress, fraction, isSmooth: false }))
  if (!scrub && progress !== shown.progress) {
    const step = progress - shown.fraction
    setShown({ progress, fraction: progress, isSmooth: step > 0 && step < MAX_SMOOTH_STEP })
  }
  const isScrubbing = scrub !== undefined
  useEffect(() => onScrub(isScrubbing), [isScrubbing, onScrub])
  if (!showProgress) return null

  const fraction = scrub?.fraction ?? shown.fraction
  const trackHeight = s(scrub ? TRACK_ACTIVE_HEIGHT : TRACK_IDLE_HEIGHT)
  return (
    <>
      <View
        {...handlers}
        testID="verticals_progress_bar"
        role="slider"
        aria-label={`${Math.round(100 * fraction)} %`}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={Math.round(100 * fraction)}
        style={{
          position: 'absolute',
          right: 0,
          left: 0,
          bottom: bottomOffset,
          height: s(TOUCH_HEIGHT),
          touchAction: 'none',
        }}
      >
        <View
          style={{
            position: 'absolute',
            right: 0,
            bottom: 0,
            left: 0,
            height: trackHeight,
            overflow: 'hidden',
            backgroundColor: base,
            transition: `height ${ANIM_MS}ms`,
          }}
        >
          <View
            testID="verticals_progress_fill"
            style={{
              height: '100%',
              backgroundColor: fill,
              transformOrigin: 'left',
              transform: `scaleX(${fraction})`,
              transition: shown.isSmooth && !scrub ? `transform ${SMOOTHING_MS}ms linear` : 'none',
            }}
          />
        </View>
        <View
          style={{
            position: 'absolute',
            bottom: (trackHeight - s(KNOB_SIZE)) / 2,
            left: `${100 * fraction}%`,
            width: s(KNOB_SIZE),
            height: s(KNOB_SIZE),
            marginLeft: -s(KNOB_SIZE) / 2,
            borderRadius: s(KNOB_SIZE),
            backgroundColor: REELS_WHITE,
            opacity: scrub ? 1 : 0,
            transform: `scale(${scrub ? 1 : 0.5})`,
            transition: `opacity ${ANIM_MS}ms, transform ${ANIM_MS}ms`,
          }}
        />
      </View>
      <Readout
        position={scrub && scrub.fraction * scrub.duration}
        duration={scrub?.duration}
        bottomOffset={bottomOffset}
      />
    </>
  )
}

export function minutesAndSeconds(time: number): string {
  const seconds = Math.max(0, Math.floor(time))
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`
}

type ReadoutProps = { position: number | undefined; duration: number | undefined; bottomOffset: number }

/** The playback time keeps its last value while it fades out. */
function Readout({ position, duration, bottomOffset }: ReadoutProps) {
  const isShown = position !== undefined
  const [last, setLast] = useState({ position: 0, duration: 0 })
  if (isShown && (position !== last.position || duration !== last.duration))
    setLast({ position, duration: duration ?? 0 })
  return (
    <View
      pointerEvents="none"
      aria-hidden={!isShown}
      testID="verticals_time_readout"
      style={{
        position: 'absolute',
        right: 0,
        left: 0,
        bottom: bottomOffset + s(TOUCH_HEIGHT + READOUT_GAP),
        flexDirection: 'row',
        justifyContent: 'center',
        opacity: isShown ? 0.85 : 0,
        transition: `opacity ${ANIM_MS}ms`,
      }}
    >
      <Text style={{ color: REELS_WHITE, fontSize: getFontSize('text-3xl') }}>
        {minutesAndSeconds(last.position)}
        <Text style={{ color: 'rgba(255,255,255,0.6)' }}>{` / ${minutesAndSeconds(last.duration)}`}</Text>
      </Text>
    </View>
  )
}
