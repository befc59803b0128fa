/*
 * Renders one channel of the grid: its number and logo, then a cell for each programme or gap on
 * the page. The placement of the cells depends only on the channel and the page, while the clock
 * decides which of them look live or replayable. Both results go down to the cells, together with
 * the `grid` object that all rows share.
 */
import { useMemo } from 'react'
import { useJitteredClock } from '../../../base/app/clocks/minuteClock'
import { memo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { Image } from '../../../kit/components/images/Image'
import type { GuideChannel } from '../../../services/epg/guideChannels'
import { guideLogoUrl } from '../../../services/epg/guideLogoUrl'
import { ProgramCell } from './ProgramCell'
import { lastVisualChange, placePrograms } from './placement'
import type { SharedGridProps } from './sharedGridProps'
import type { PageConfig } from './timePages'

type Props = { channel: GuideChannel; row: number; page: PageConfig; grid: SharedGridProps }

export const ChannelRow = memo(function ChannelRow({ channel, row, page, grid }: Props) {
  const cells = useMemo(() => placePrograms(channel.programs, page), [channel, page])
  // This is the time of the last visible change, not the current time. It stays the same between
  // changes, so the minutes in between give the cells nothing new to show.
  const now = useJitteredClock(now => lastVisualChange(cells, now))
  return (
    <div className="guide-row" data-testid="guide_row">
      <ChannelInfo channel={channel} display={grid.theme.channelDisplay} />
      <div className="guide-programs">
        {cells.map((item, cell) => (
          // With the index as key, the existing cells are updated when the grid shows other hours, which is faster than
          // mounting new ones.
          <ProgramCell
            key={cell}
            channel={channel.title}
            item={item}
            page={page}
            row={row}
            cell={cell}
            now={now}
            grid={grid}
          />
        ))}
      </div>
    </div>
  )
})

/**
 * Memoised apart from the row, because neither a new page nor a new time changes its props.
 */
const ChannelInfo = memo(function ChannelInfo({ channel, display }: { channel: GuideChannel; display: string }) {
  const { title, no, icon } = channel
  return (
    <div className="guide-channel" data-display={display}>
      <div className="guide-number">{no ? `${no}.` : ''}</div>
      <Image aria-label={title} contentFit="contain" uri={guideLogoUrl(icon, { width: s(50) })} />
    </div>
  )
})
