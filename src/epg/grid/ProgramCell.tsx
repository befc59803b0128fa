import { isTV } from '../../app/device/platform'
import { getCorrectStoragePrefix } from '../../app/items/storagePrefix'
import { s } from '../../app/layout/sizes'
import { FocusPressable } from '../../focus/FocusPressable'
import { cellKey } from './gridMoves'
import { isLive, type PageProgram, timesOf } from './placement'
import type { SharedGridProps } from './sharedGridProps'
import { fractionOf, type PageConfig, timeString } from './timePages'

/** A shorter cell has room for a few letters of its title only. */
const NARROW_SECONDS = 600

type Props = {
  item: PageProgram
  channel: string
  page: PageConfig
  row: number
  cell: number
  now: number
  grid: SharedGridProps
}

/** The style sheet shows its focus, so it is never redrawn for a move. */
export function ProgramCell({ item, channel, page, row, cell, now, grid }: Props) {
  const { program, displayStart, displayEnd } = item
  const [from, to] = [fractionOf(displayStart, page), fractionOf(displayEnd, page)]
  const place = { left: `${from * 100}%`, right: `${(1 - to) * 100}%` }
  if (!program) return <div className="guide-cell guide-gap" data-testid="guide_gap" style={place} />

  const { theme, timeFormat } = grid
  const isOnAir = isLive(item, now)
  const isNarrow = displayEnd - displayStart < NARROW_SECONDS
  const ribbon = isOnAir ? 'live' : now >= program.catchupFrom && 'replay'
  const { start, end } = timesOf(item)
  const time = timeString(start, end, timeFormat)
  const showsTime = theme.showTimeInCell && !isNarrow
  // What can be seen comes first, as it stands there.
  const words = [
    program.title,
    showsTime && time,
    ribbon && grid.ribbons[ribbon],
    !showsTime && time,
    !isTV() && channel,
  ]
  const still = isOnAir && program.image ? stillOf(program.image) : undefined
  const classes = [
    'guide-cell',
    isOnAir && 'guide-cell-live',
    still && 'guide-cell-pictured',
    isNarrow && 'guide-cell-narrow',
    !isNarrow && program.start < page.startTimestamp && 'guide-began-before',
    !isNarrow && program.end > page.endTimestamp && 'guide-goes-on',
  ]
  return (
    <FocusPressable
      className={classes.filter(Boolean).join(' ')}
      style={{ ...place, backgroundImage: still }}
      accessibilityLabel={words.filter(Boolean).join(', ')}
      focusOptions={{
        focusKey: cellKey(row, cell),
        findNextFocus: direction => grid.nextFocusFrom({ pageIndex: page.pageIndex, row, cell }, direction),
      }}
      onFocus={() => grid.onCellFocus(program)}
      onPress={() => grid.onCellPress(program)}
    >
      {program.title}
      {showsTime && (
        <>
          <br />
          <span className="guide-time">{time}</span>
        </>
      )}
      {/* The space keeps its word apart for whoever reads the cell as one text. */}
      {ribbon && <div className={`guide-ribbon guide-ribbon-${ribbon}`}>{` ${grid.ribbons[ribbon]}`}</div>}
    </FocusPressable>
  )
}

/** From the top: the cell's colour, which fades out to the right; the picture; the colour, for as long as there is none. */
function stillOf(imageUrl: string): string {
  const address = getCorrectStoragePrefix({ imageUrl, width: s(140), height: s(79) })
  const ground = 'var(--guide-live-ground)'
  return [
    `linear-gradient(to left, transparent, ${ground} var(--guide-fade))`,
    `url("${CSS.escape(address)}")`,
    `linear-gradient(${ground}, ${ground})`,
  ].join(', ')
}
