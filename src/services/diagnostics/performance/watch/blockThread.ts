import { awakeTimeMs } from '../../../../base/app/clocks/deviceClock'

/** Blocks the main thread, to simulate a device that can't keep up. */
export function blockThread(ms: number): void {
  const end = awakeTimeMs() + ms
  while (awakeTimeMs() < end);
}
