// The programme grid: a row for each channel, and two hours of the day at a time.
import { useDeferredValue, useLayoutEffect, useMemo, useRef, useState, type WheelEvent } from 'react'
import { flushSync } from 'react-dom'
import { useMinuteClock } from '../../app/clocks/minuteClock'
import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { isTV } from '../../app/device/platform'
import { memo } from '../../app/layout/layoutMemo'
import { useNavigationClearance } from '../../app/layout/navigationClearance'
import { s } from '../../app/layout/sizes'
import { useDeviceStore } from '../../app/stores/deviceStore'
import { ScrollArrows } from '../../components/scrollArrows/ScrollArrows'
import { FocusGroup } from '../../focus/FocusGroup'
import { getCurrentTarget } from '../../focus/focus'
import { MENU_BELOW } from '../../focus/focusKeys'
import { afterFrame } from '../../focus/frame'
import { ItemSizeEvaluator, type ListHandle } from '../../focus/lists/ItemSizeEvaluator'
import { usePan } from '../../focus/moving/usePan'
import { getSize } from '../../host/window/windowSize'
import type { GuideChannel, GuideProgram } from '../service/normalizeRows'
import { ChannelRow } from './ChannelRow'
import { adjacentGridPosition, cellKey, entryCell, GRID_KEY } from './gridMoves'
import type { GuideTheme } from './guideTheme'
import type { SharedGridProps } from './sharedGridProps'
import { TimeMarker } from './TimeMarker'
import { initialPageIndex, pageOf, timeSlots } from './timePages'
import './grid.css'

const SWIPE_PX = 50

type Props = {
  data: readonly GuideChannel[]
  /** In milliseconds. */
  selectedDate: number
  theme: GuideTheme
  /** Buttons for a mouse, which turn the page. */
  hasArrows?: boolean
  onCellFocus?: (program: GuideProgram) => void
  onCellPress: (program: GuideProgram) => void
}

/** `row`: where the focus was when it turned the page. */
type Shown = { day: number; index: number; row?: number }

export const TVGuide = memo(function TVGuide(props: Props) {
  const { data, selectedDate: day, theme, hasArrows } = props
  const [shown, setShown] = useState<Shown>(() => ({ day, index: initialPageIndex(day) }))
  if (shown.day !== day) setShown({ day, index: initialPageIndex(day) })
  const page = useMemo(() => pageOf(shown.day, shown.index), [shown.day, shown.index])
  const turn = (steps: number) => setShown({ day, index: pageOf(day, page.pageIndex + steps).pageIndex })
  const swipe = usePan({
    axis: 'x',
    onMove: () => {},
    onEnd: distance => Math.abs(distance) > SWIPE_PX && turn(-Math.sign(distance)),
  })

  const latest = useRef(props)
  latest.current = props
  const timeFormat = useDeviceStore(state => (state.clockSetting === 'hh:mm A' ? 'regular' : 'military'))
  const grid = useMemo(
    (): SharedGridProps => ({
      theme,
      timeFormat,
      ribbons: { live: theme.ribbonText('live'), replay: theme.ribbonText('replay') },
      nextFocusFrom(from, direction) {
        const { data: rows, selectedDate: day } = latest.current
        const to = adjacentGridPosition({ rows, day, now: serviceTimeSeconds() }, from, direction)
        if (!to) return direction === 'left' ? 'side-menu' : undefined
        if (to.pageIndex !== from.pageIndex) flushSync(() => setShown({ day, index: to.pageIndex, row: to.row }))
        return cellKey(to.row, to.cell)
      },
      onCellFocus: program => latest.current.onCellFocus?.(program),
      onCellPress: program => latest.current.onCellPress(program),
    }),
    [theme, timeFormat],
  )

  const entry = useMinuteClock(now => entryCell(data[0], page, now))

  // The focus may stay on a cell that now shows another programme.
  const list = useRef<ListHandle>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useLayoutEffect(() => {
    const before = getCurrentTarget()
    if (!before || !list.current?.element?.contains(before.element)) return
    afterFrame(() => before === getCurrentTarget() && before.onFocus?.())
  }, [page])

  // A page turn redraws at once the rows that the viewer sees. The others follow.
  const laterPage = useDeferredValue(page)
  const { scrollTop = 0, clientHeight = 0 } = (laterPage !== page && list.current?.element) || {}
  const pageOfRow = (row: number) => {
    const top = row * theme.rowHeight - scrollTop
    return row === shown.row || (top > -theme.rowHeight && top < clientHeight) ? page : laterPage
  }

  const { bottom } = useNavigationClearance()
  /** The focused row stands in the middle, under whole rows. */
  const focusedRowTop = () => {
    const rowsInView = ((list.current?.element?.clientHeight ?? 0) - bottom) / theme.rowHeight
    return Math.max(0, Math.floor((rowsInView - 1) / 2)) * theme.rowHeight
  }
  /** Over the header and the arrows too. */
  const scrollRows = ({ target, deltaY }: WheelEvent) => {
    const rows = list.current?.element
    if (!rows?.contains(target as Node)) rows?.scrollBy(0, deltaY)
  }
  return (
    <div className="guide-grid rail-hover-wrapper" style={theme.variables} onWheel={scrollRows}>
      <div className="guide-timeline" data-testid="guide_timeline">
        {timeSlots(page).map((label, slot) => (
          <div key={slot}>{label}</div>
        ))}
      </div>
      <FocusGroup
        {...(!isTV() && swipe)}
        focusKey={GRID_KEY}
        destinations={[cellKey(0, entry)]}
        nextFocusDown={MENU_BELOW}
        trapFocusRight
        className="guide-rows"
      >
        <ItemSizeEvaluator
          ref={list}
          data={data}
          extraData={useMemo(() => [page, laterPage, grid], [page, laterPage, grid])}
          keyExtractor={({ id }) => id}
          itemSize={theme.rowHeight}
          estimatedViewportSize={getSize('window').height - theme.spaceAbove}
          viewportOffset={focusedRowTop}
          contentContainerStyle={{ paddingBottom: bottom }}
          renderItem={({ item, index }) => (
            <ChannelRow channel={item} row={index} page={pageOfRow(index)} grid={grid} />
          )}
          ListFooterComponent={<TimeMarker page={page} height={data.length * theme.rowHeight} />}
        />
        {hasArrows && (
          <ScrollArrows
            extraLeftMargin={theme.channelWidth / s(1) - 10}
            extraRightMargin={-10}
            scrollLeft={() => turn(-1)}
            scrollRight={() => turn(1)}
          />
        )}
      </FocusGroup>
    </div>
  )
})
