import { isTV } from '../../../base/app/device/platform'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { s } from '../../../base/app/layout/sizes'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { cellKey } from './gridMoves'
import { isLive, type PageProgram, programTimesOf } from './placement'
import type { SharedGridProps } from './sharedGridProps'
import { fractionOf, type PageConfig, timeString } from './timePages'

/** A cell for less time shows neither its times nor the text of its ribbon. */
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

/** Has no state for the focus, which the style sheet renders. */
export function ProgramCell({ item, channel, page, row, cell, now, grid }: Props) {
  const { program, displayStart, displayEnd } = item
  const [from, to] = [fractionOf(displayStart, page), fractionOf(displayEnd, page)]
  const bounds = { left: `${from * 100}%`, right: `${(1 - to) * 100}%` }
  if (!program) return <div className="guide-cell guide-gap" data-testid="guide_gap" style={bounds} />

  const { theme, timeFormat } = grid
  const isOnAir = isLive(item, now)
  const isNarrow = displayEnd - displayStart < NARROW_SECONDS
  const ribbon = isOnAir ? 'live' : now >= program.catchupFrom && 'replay'
  const { start, end } = programTimesOf(item)
  const time = timeString(start, end, timeFormat)
  const showsTime = theme.showTimeInCell && !isNarrow
  // The visible texts come first, in their visible order, so that voice control recognises the cell by them.
  const labelTexts = [
    program.title,
    showsTime && time,
    ribbon && grid.ribbons[ribbon],
    !showsTime && time,
    !isTV() && channel,
  ]
  const backgroundImage = isOnAir && program.image ? backgroundImageOf(program.image) : undefined
  const classes = [
    'guide-cell',
    isOnAir && 'guide-cell-live',
    backgroundImage && 'guide-cell-with-image',
    isNarrow && 'guide-cell-narrow',
    !isNarrow && program.start < page.startTimestamp && 'guide-starts-earlier',
    !isNarrow && program.end > page.endTimestamp && 'guide-ends-later',
  ]
  return (
    <FocusPressable
      className={classes.filter(Boolean).join(' ')}
      style={{ ...bounds, backgroundImage }}
      accessibilityLabel={labelTexts.filter(Boolean).join(', ')}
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
      {/* The leading space separates this text from the one before when the cell is read as a single text. */}
      {ribbon && <div className={`guide-ribbon guide-ribbon-${ribbon}`}>{` ${grid.ribbons[ribbon]}`}</div>}
    </FocusPressable>
  )
}

/**
 * Three layers, the first one on top: the background colour, which fades out to the right; the image; and the colour
 * again, behind the image.
 */
function backgroundImageOf(imageUrl: string): string {
  const address = getCorrectStoragePrefix({ imageUrl, width: s(140), height: s(79) })
  const background = 'var(--guide-live-background)'
  return [
    `linear-gradient(to left, transparent, ${background} var(--guide-fade))`,
    `url("${CSS.escape(address)}")`,
    `linear-gradient(${background}, ${background})`,
  ].join(', ')
}
