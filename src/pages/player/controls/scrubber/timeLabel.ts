/*
 * Formats the position and the end of a title as one text, as durations or as times of day, and
 * holds positions beyond the end at the end.
 */
import dayjs from 'dayjs'
import type { ScrubberRange } from './range'

const twoDigits = (value: number) => String(value).padStart(2, '0')

/**
 * Fractions are cut off, not rounded. 3723 s gives 1 hour, 62 % 60 = 2 minutes and 3 seconds:
 * "1:02:03".
 */
export function durationText(seconds: number): string {
  if (!Number.isFinite(seconds) || seconds < 0) return '00:00'
  const whole = Math.floor(seconds)
  const [hours, minutes] = [Math.floor(whole / 3600), Math.floor(whole / 60) % 60]
  return `${hours > 0 ? `${hours}:${twoDigits(minutes)}` : minutes}:${twoDigits(whole % 60)}`
}

/** Times of day for a programme, otherwise position and duration. */
export function timeLabel(
  { live, start = 0, end = 0, totalDuration }: ScrubberRange,
  position: number,
  clock: string,
): string {
  if (!totalDuration) return '\u00a0'
  if (!live) return `${durationText(Math.min(position, totalDuration))} / ${durationText(totalDuration)}`
  return [Math.round(start + Math.min(position, totalDuration)), end]
    .map(time => dayjs.unix(time).format(clock))
    .join(' / ')
}
