// Positions are seconds from the start of the seek bar's range.

/** `start` and `end` are Unix times. */
export type ScrubberRange = { totalDuration: number; live: boolean; start?: number; end?: number }

export const getLiveScrubberProps = ({ start, end }: { start: number; end: number }): ScrubberRange => ({
  totalDuration: Math.max(0, end - start),
  live: true,
  start,
  end,
})

export const getVodScrubberProps = (duration = 0): ScrubberRange => ({ totalDuration: duration, live: false })

export const getScrubberTheme = ({ base, progress }: { base: string; progress: string }) => ({
  trackcolor: base,
  scrubbedColor: progress,
})

export const pointerToSeekPercent = (offset: number, width: number, max = 1): number =>
  width > 0 ? Math.max(0, Math.min(max, offset / width)) : 0

/** The fraction of the bar that has been broadcast. */
export function liveEdgeFraction(
  { live, start = 0, totalDuration }: ScrubberRange,
  liveEdgeSec: number | null,
  now: number,
): number {
  return live && totalDuration > 0 ? pointerToSeekPercent(liveEdgeSec ?? now - start, totalDuration) : 1
}
