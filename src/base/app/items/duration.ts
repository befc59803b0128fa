/**
 * Reads a length of time, given as seconds or as text such as "1:02:05", and turns it into seconds
 * or a short display text. The formatters read the value through `parseDurationToSeconds`, and
 * `isAtLeastOneSecond` makes them return an empty string for zero, negative or invalid input.
 * `formatDuration` and `formatDurationCompact` return a text with a colon unchanged before that
 * check, so such a text isn't validated.
 */
type Duration = number | string

export function parseDurationToSeconds(value: Duration): number {
  if (typeof value === 'number') return value
  const parts = value.split(':').map(Number)
  // One invalid part makes the whole result NaN, which `isAtLeastOneSecond` rejects later.
  if (parts.some(Number.isNaN)) return Number.NaN
  const [first = 0, second = 0, third = 0] = parts
  if (parts.length === 1) return first
  // "1:30" gives 1 * 60 + 30 = 90, and "1:02:05" gives 3600 + 120 + 5 = 3725.
  return parts.length === 2 ? first * 60 + second : first * 3600 + second * 60 + third
}

/** Whether the duration is already a text like "1:02:05". */
const isFormatted = (value: Duration): value is string => typeof value === 'string' && value.includes(':')

function split(value: Duration) {
  const total = Math.floor(parseDurationToSeconds(value))
  return { hours: Math.floor(total / 3600), minutes: Math.floor((total % 3600) / 60), seconds: total % 60 }
}

const isAtLeastOneSecond = (value: Duration) => {
  const seconds = parseDurationToSeconds(value)
  return Number.isFinite(seconds) && seconds >= 1
}

/** "90m", or "50s" for less than a minute. Empty for a text like "1:30". */
export function formatMinutes(value: Duration): string {
  const seconds = Math.floor(parseDurationToSeconds(value))
  if (!isAtLeastOneSecond(value) || String(value).split(':').length === 2) return ''
  // Hours aren't split off here: 5400 seconds become "90m".
  return seconds < 60 ? `${seconds}s` : `${Math.floor(seconds / 60)}m`
}

/** Formats seconds, for example as "1h 2m", "5m" (`hh:mm`) or "5:07" (`mm:ss`). */
export function formatDuration(value: Duration, mode: 'hh:mm' | 'mm:ss'): string {
  if (isFormatted(value)) return value
  if (!isAtLeastOneSecond(value)) return ''
  const { hours, minutes, seconds } = split(value)
  if (hours > 0) return `${hours}h ${minutes}m`
  return mode === 'hh:mm' ? formatMinutes(value) : `${minutes}:${String(seconds).padStart(2, '0')}`
}

export function formatDurationCompact(value: Duration): string {
  if (isFormatted(value)) return value
  if (!isAtLeastOneSecond(value)) return ''
  const { hours, minutes, seconds } = split(value)
  if (hours > 0) return `${hours}h ${minutes}m`
  if (minutes > 0) return seconds > 0 ? `${minutes}m ${seconds}s` : `${minutes}m`
  return `${seconds}s`
}

export function formatRemainingLabel(value: Duration, label: string): string {
  const duration = formatDurationCompact(value)
  // An empty duration is returned as it is, so the label never stands alone.
  return duration && `${duration} ${label}`
}
