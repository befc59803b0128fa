// Keeps the programme on air up to date while a station plays.
import { serviceTimeSeconds } from '../../base/app/clocks/serviceClock'
import { epgStore } from '../../base/app/stores/epgStore'
import type { EpgProgram } from '../../base/schemas/epg'
import { refreshTodaysGuideWhenDue } from '../content/guide/epgBundles'
import { findCurrentRadioProgram } from '../content/guide/radioProgram'
import { audioStore } from './audioStore'

/** Seconds since the programme began; without a programme, since the listener tuned in. */
export function computeRadioCurrentTime(
  program: EpgProgram | null | undefined,
  tunedInAt?: number,
  now = serviceTimeSeconds(),
) {
  const start = Number(program?.s ?? Number.NaN)
  return Math.max(0, now - (Number.isFinite(start) ? start : (tunedInAt ?? now)))
}

/** The programme is checked even while the page is hidden, because the lock screen shows it. */
const POLL_MS = 10_000

export function trackCurrentProgram(): () => void {
  function updateProgram(): void {
    const { type, contentState } = audioStore.getState()
    if (type !== 'Radio' || !contentState?.item) return
    const onAir = findCurrentRadioProgram(contentState.item._id)
    if (!onAir.program) void refreshTodaysGuideWhenDue()
    if (onAir.program !== contentState.program) audioStore.setState({ contentState: { ...contentState, ...onAir } })
  }
  const timer = setInterval(updateProgram, POLL_MS)
  const stopListening = epgStore.subscribe(updateProgram)
  return () => {
    clearInterval(timer)
    stopListening()
  }
}
