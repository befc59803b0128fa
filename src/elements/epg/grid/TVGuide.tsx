// The programme grid: a row for each channel, with a part of the day at a time.
import { useDeferredValue, useLayoutEffect, useMemo, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { useMinuteClock } from '../../../base/app/clocks/minuteClock'
import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { isTV } from '../../../base/app/device/platform'
import { memo } from '../../../base/app/layout/layoutMemo'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { getSize } from '../../../base/host/window/windowSize'
import { ScrollArrows } from '../../../kit/components/scrollArrows/ScrollArrows'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { getCurrentTarget } from '../../../kit/focus/focus'
import { MENU_BELOW } from '../../../kit/focus/focusKeys'
import { afterFrame } from '../../../kit/focus/frame'
import { type CellInfo, ItemSizeEvaluator, type ListHandle } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { usePan } from '../../../kit/focus/moving/usePan'
import type { GuideChannel, GuideProgram } from '../../../services/epg/guideChannels'
import { ChannelRow } from './ChannelRow'
import { adjacentGridPosition, cellKey, GRID_FOCUS_KEY, initialCellIndex } from './gridMoves'
import type { GuideTheme } from './guideTheme'
import type { SharedGridProps } from './sharedGridProps'
import { TimeMarker } from './TimeMarker'
import { initialPageIndex, pageOf, timeSlots } from './timePages'
import './grid.css'

/**
 * A shorter horizontal movement, or one of exactly this length, leaves the page as it is.
 */
const SWIPE_PX = 50

type Props = {
  /**
   * The index of a channel here is its row number in focus keys and grid positions.
   */
  data: readonly GuideChannel[]
  /** In milliseconds. */
  selectedDate: number
  theme: GuideTheme
  /** In desktop browsers, shows arrow buttons that turn to earlier and later hours. */
  hasArrows?: boolean
  /**
   * Also called for a cell that keeps the focus while the page changes under it.
   */
  onCellFocus?: (program: GuideProgram) => void
  onCellPress: (program: GuideProgram) => void
}

/** `row`: the row that had the focus when an arrow key turned the grid to this page. */
type ShownPage = { day: number; index: number; row?: number }

/**
 * The shown day and page index are the only state. Arrow keys, swipes and arrow buttons all change
 * the page through `setShownPage`, and the rows, the time labels and the time marker follow from
 * the resulting `page`.
 */
export const TVGuide = memo(function TVGuide(props: Props) {
  const { data, selectedDate: day, theme, hasArrows } = props
  const [shownPage, setShownPage] = useState<ShownPage>(() => ({ day, index: initialPageIndex(day) }))
  // Setting state while rendering makes React start over before it renders the children, so a new
  // day is never shown with the previous day's page. The condition is false the second time, which
  // ends the loop.
  if (shownPage.day !== day) setShownPage({ day, index: initialPageIndex(day) })
  // Memoised by its two values because the layout effect and `renderItem` depend on the identity
  // of the page. A change of only `row` must not look like a turn to other hours.
  const page = useMemo(() => pageOf(shownPage.day, shownPage.index), [shownPage.day, shownPage.index])
  // Stores the index that `pageOf` returns rather than the sum, because `pageOf` limits an index
  // beyond the last page. Without `row`, no row from an earlier key press is preferred.
  const turnPage = (steps: number) => setShownPage({ day, index: pageOf(day, page.pageIndex + steps).pageIndex })
  const swipe = usePan({
    axis: 'x',
    onMove: () => {},
    // A movement of -80 turns one page ahead, and one of 80 turns one page back, however long the
    // swipe is.
    onEnd: distance => Math.abs(distance) > SWIPE_PX && turnPage(-Math.sign(distance)),
  })

  const latest = useRef(props)
  // Lets the callbacks in `grid` read the current props without being created again. If `grid`
  // depended on `data` or the handlers, each change of them would re-render all rows.
  latest.current = props
  const timeFormat = useDeviceStore(state => (state.clockSetting === 'hh:mm A' ? 'regular' : 'military'))
  const grid = useMemo(
    (): SharedGridProps => ({
      theme,
      timeFormat,
      ribbons: { live: theme.ribbonText('live'), replay: theme.ribbonText('replay') },
      // Returns the key of the cell that gets the focus. Without a target in the grid, left leads
      // to the side menu, and for other directions the result is `undefined`.
      nextFocusFrom(from, direction) {
        const { data: rows, selectedDate: day } = latest.current
        const to = adjacentGridPosition({ rows, day, now: serviceTimeSeconds() }, from, direction)
        if (!to) return direction === 'left' ? 'side-menu' : undefined
        // The target cell may only exist on the new page, so the page has to be rendered before
        // its key is returned.
        if (to.pageIndex !== from.pageIndex) flushSync(() => setShownPage({ day, index: to.pageIndex, row: to.row }))
        return cellKey(to.row, to.cell)
      },
      onCellFocus: program => latest.current.onCellFocus?.(program),
      onCellPress: program => latest.current.onCellPress(program),
    }),
    [theme, timeFormat],
  )

  // The focus enters the grid in the first row, at a cell that can change as time passes.
  const entry = useMinuteClock(now => initialCellIndex(data[0], page, now))

  // When the grid turns to other hours, the focused cell may show another programme, so its `onFocus` is called again.
  const list = useRef<ListHandle>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useLayoutEffect(() => {
    const focused = getCurrentTarget()
    if (!focused || !list.current?.element?.contains(focused.element)) return
    // Skipped if the focus has moved in the meantime, so that a cell which has lost it isn't
    // reported.
    afterFrame(() => focused === getCurrentTarget() && focused.onFocus?.())
  }, [page])

  // When the grid turns to other hours, the visible rows re-render first, and the others later.
  const deferredPage = useDeferredValue(page)
  const renderItem = useMemo(() => {
    // The scroll position is only read while the deferred page lags behind. Otherwise both pages
    // are the same, and the zeros make no difference.
    const { scrollTop = 0, clientHeight = 0 } = (deferredPage !== page && list.current?.element) || {}
    return ({ item, index: row }: CellInfo<GuideChannel>) => {
      const top = row * theme.rowHeight - scrollTop
      // With rows of 60 px, a view of 300 px and a scroll position of 130, rows 2 to 7 count as
      // visible: row 1 is at -70 and row 8 at 350. The other rows keep their old page for now, so
      // their props don't change.
      const isFirst = row === shownPage.row || (top > -theme.rowHeight && top < clientHeight)
      return <ChannelRow channel={item} row={row} page={isFirst ? page : deferredPage} grid={grid} />
    }
  }, [page, deferredPage, shownPage.row, theme.rowHeight, grid])

  const { bottom } = useNavigationClearance()
  /** The preferred distance of the focused row from the top of the view: whole rows, up to about half the view. */
  const focusedRowTop = () => {
    // For a view of 500 px with 50 px covered at the bottom and rows of 60 px, 7.5 rows fit, which
    // puts three rows above the focused one: 180 px. Before the list has an element the result is
    // 0.
    const rowsInView = ((list.current?.element?.clientHeight ?? 0) - bottom) / theme.rowHeight
    return Math.max(0, Math.floor((rowsInView - 1) / 2)) * theme.rowHeight
  }
  return (
    <div className="guide-grid rail-hover-wrapper" style={theme.variables}>
      <div className="guide-timeline" data-testid="guide_timeline">
        {timeSlots(page).map((label, slot) => (
          <div key={slot}>{label}</div>
        ))}
      </div>
      <FocusGroup
        {...(!isTV() && swipe)}
        focusKey={GRID_FOCUS_KEY}
        destinations={[cellKey(0, entry)]}
        nextFocusDown={MENU_BELOW}
        trapFocusRight
        className="guide-rows"
      >
        <ItemSizeEvaluator
          ref={list}
          data={data}
          keyExtractor={({ id }) => id}
          itemSize={theme.rowHeight}
          estimatedViewportSize={getSize('window').height - theme.spaceAbove}
          viewportOffset={focusedRowTop}
          contentContainerStyle={{ paddingBottom: bottom }}
          renderItem={renderItem}
          ListFooterComponent={<TimeMarker page={page} height={data.length * theme.rowHeight} />}
        />
        {hasArrows && (
          <ScrollArrows
            extraLeftMargin={theme.channelWidth / s(1) - 10}
            extraRightMargin={-10}
            scrollLeft={() => turnPage(-1)}
            scrollRight={() => turnPage(1)}
          />
        )}
      </FocusGroup>
    </div>
  )
})
