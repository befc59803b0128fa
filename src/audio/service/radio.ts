// The programme on air follows the clock and the guide, while the station plays on.
import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { epgStore } from '../../app/stores/epgStore'
import { refreshTodaysGuideWhenDue } from '../../content/guide/epgBundles'
import { findCurrentRadioProgram } from '../../content/guide/radioProgram'
import type { EpgProgram } from '../../schemas/epg'
import { audioStore } from './audioStore'

/** Seconds since the programme began; without one, since the listener tuned in. Times are unix seconds. */
export function computeRadioCurrentTime(
  program: EpgProgram | null | undefined,
  since?: number,
  now = serviceTimeSeconds(),
) {
  const start = Number(program?.s ?? Number.NaN)
  return Math.max(0, now - (Number.isFinite(start) ? start : (since ?? now)))
}

/** The clock of the pages stands still while they are hidden, but the lock screen names the programme too. */
const POLL_MS = 10_000

export function followProgram(): () => void {
  function look(): void {
    const { type, contentState } = audioStore.getState()
    if (type !== 'Radio' || !contentState?.item) return
    const onAir = findCurrentRadioProgram(contentState.item._id)
    if (!onAir.program) void refreshTodaysGuideWhenDue()
    if (onAir.program !== contentState.program) audioStore.setState({ contentState: { ...contentState, ...onAir } })
  }
  const timer = setInterval(look, POLL_MS)
  const stopListening = epgStore.subscribe(look)
  return () => {
    clearInterval(timer)
    stopListening()
  }
}
