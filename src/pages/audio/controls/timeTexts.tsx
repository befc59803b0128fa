/*
 * Shows the elapsed and the total time of the audio player, both formatted by the same function.
 * The elapsed time bypasses React state, while the total is an ordinary render of its prop.
 */
import { useLayoutEffect, useRef } from 'react'
import type { Style } from '../../../kit/focus/primitives'
import { durationText as formatTime } from '../../player/controls/scrubber/timeLabel'
import { PlayerText } from '../../player/PlayerText'
import { audioPositionSource } from './audioPosition'

const DIGITS = { fontVariantNumeric: 'tabular-nums' } as const

/** The playback position, written to the DOM without a render. */
export function ProgressText({ style }: { style?: Style }) {
  const text = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    function update(seconds: number): void {
      const time = formatTime(seconds)
      // Position changes that format to the same text leave the DOM alone.
      if (text.current && text.current.textContent !== time) text.current.textContent = time
    }
    // The element is rendered without children, so it is filled here, before the browser paints.
    update(audioPositionSource.now())
    return audioPositionSource.onChange(update)
  }, [])
  return <PlayerText ref={text} testID="audio_progress_text" size="text-sm" style={[DIGITS, style]} />
}

export const DurationText = ({ duration, style }: { duration: number; style?: Style }) => (
  <PlayerText testID="audio_duration_text" size="text-sm" style={[DIGITS, style]}>
    {formatTime(duration)}
  </PlayerText>
)
