import { useMinuteClock } from '../../../base/app/clocks/minuteClock'
import { fractionOf, type PageConfig } from './timePages'

/** The line at the current time, which extends from the list's footer upwards over the rows. */
export function TimeMarker({ page, height }: { page: PageConfig; height: number }) {
  const fraction = useMinuteClock(now => fractionOf(now - (now % 60), page))
  if (fraction < 0 || fraction >= 1) return null
  return (
    <div className="guide-marker-lane" style={{ height }}>
      <div className="guide-marker" data-testid="guide_time_marker" style={{ left: `${fraction * 100}%` }} />
    </div>
  )
}
