// Decides which rows of a virtualised list are rendered.
import { startTransition } from 'react'
import { flushSync } from 'react-dom'
import { isTV } from '../../../base/app/device/platform'
import { IDLE_MS, imageLoadGate } from '../../../base/app/performance/imageLoadGate'
import { getPerfFlags } from '../../../base/app/performance/performanceFlags'
import { getCurrentTarget, getLastDirection } from '../focus'
import { afterFrame } from '../frame'
import type { RenderTiming } from '../nodes'
import type { CellElements } from './cellElements'
import type { RowSizes } from './rowSizes'
import type { RowVisibility } from './rowVisibility'

/** The rows from `first` up to, but not including, `end`. */
export type RenderedRange = { first: number; end: number }

/** The usual number of rails that a television's page renders beyond each edge. */
const RAILS_AHEAD = 10
/** The usual number of rows that a television's grid renders beyond each edge. */
const GRID_ROWS_AHEAD = 4
const FAR_ATTRIBUTE = 'data-far'
/** Starts when the focus moves to a cell of a rail. When it ends, the rail may render more cells in advance. */
let restTimer: ReturnType<typeof setTimeout> | undefined

export class RenderWindow {
  /** Makes React render another range of rows. */
  setRange: (range: RenderedRange) => void = () => {}

  #rendered: RenderedRange = { first: 0, end: 0 }
  #direction: 1 | -1 = 1
  /** The last change of direction that `#rowsAround` has noted, and the first visible row at that time. */
  #turn = { direction: 1, first: -1 }
  #isCatchUpScheduled = false
  #painted?: RenderedRange
  #visibilities = new Map<number, RowVisibility>()

  constructor(
    private readonly cells: CellElements,
    private readonly sizes: RowSizes,
  ) {}

  get isTVPage(): boolean {
    return !this.cells.horizontal && isTV()
  }

  start(startRow: number, hasHeader: boolean): RenderedRange {
    const first = Math.min(startRow, Math.max(0, this.sizes.rowCount - 1))
    // Below a header, one row is enough at first.
    const inView = hasHeader && first === 0 ? 0 : this.sizes.rowsInView()
    this.#rendered = { first: Math.max(0, first - 1), end: first + inView + 1 }
    return this.#rendered
  }

  /** The rows of the range, and the one that has the focus or gets it back. */
  rowsToRender({ first, end }: RenderedRange, focused: number | undefined): number[] {
    const { rowCount } = this.sizes
    const rows: number[] = []
    for (let row = Math.max(0, first); row < Math.min(end, rowCount); row++) rows.push(row)
    if (focused === undefined || focused >= rowCount) return rows
    if (focused < first) rows.unshift(focused)
    else if (focused >= end) rows.push(focused)
    return rows
  }

  onRendered(range: RenderedRange): void {
    if (range === this.#rendered) return
    this.#rendered = range
    this.scheduleCatchUp()
  }

  /** Renders a row that the focus may move to. */
  renderRow(row: number, when: RenderTiming): void {
    const { first, end } = this.#rendered
    const inView = this.sizes.rowsInView()
    const isBeside = row >= first - 1 && row <= end
    // A move to the next row needs one more row, and a jump the rows around its goal.
    const next = isBeside
      ? this.#dropDistantRows({ first: Math.min(first, row), end: Math.max(end, row + 1) }, row)
      : { first: row - inView, end: row + inView + 1 }
    if (when === 'soon') this.setRange(next)
    else flushSync(() => this.setRange(next))
  }

  /**
   * On a television's page, drops rows far from the focus, because the range would otherwise grow while an arrow key is
   * held.
   */
  #dropDistantRows({ first, end }: RenderedRange, row: number): RenderedRange {
    if (!this.isTVPage) return { first, end }
    const near = this.sizes.rowsInView() + this.#rowsAhead()
    return { first: Math.max(first, row - near), end: Math.min(end, row + near + 1) }
  }

  #rowsAhead(): number {
    const usual = this.sizes.columns > 1 ? GRID_ROWS_AHEAD : RAILS_AHEAD
    return Math.max(this.sizes.rowsOfDrawDistance(), Math.ceil(usual * getPerfFlags().drawDistanceScale))
  }

  onFocusMoved(from: number | undefined, to: number): void {
    if (from !== undefined && to !== from) this.#direction = to > from ? 1 : -1
    this.scheduleCatchUp()
    clearTimeout(restTimer)
    if (this.cells.horizontal) restTimer = setTimeout(() => this.#catchUp(true), IDLE_MS)
  }

  /** Hides rows far from the viewport on a television's page. `before`: the offset from which the page scrolls. */
  updateVisibility(before?: number): void {
    const { view, byIndex } = this.cells
    if (!this.isTVPage || !view) return
    const { offset } = view
    const size = this.sizes.viewportOrWindow()
    const start = Math.max(offset - size, Math.min(offset, before ?? offset))
    const end = Math.min(offset + size, Math.max(offset, before ?? offset)) + size
    const near = { first: this.sizes.rowAt(start - size / 4), end: this.sizes.rowAt(end + size / 4) + 1 }
    const previous = before === undefined ? this.#painted : undefined
    const overlaps = previous && previous.first <= near.end && near.first <= previous.end
    this.#painted = overlaps
      ? { first: Math.min(previous.first, near.first), end: Math.max(previous.end, near.end) }
      : near
    let hasAppeared = false
    for (const [index, cell] of byIndex) {
      const isFar = this.#isFar(this.sizes.rowOf(index))
      const visibility = this.visibilityOf(index)
      hasAppeared ||= !isFar && visibility?.isFar === true
      if (visibility) visibility.isFar = isFar
      if (isFar !== cell.hasAttribute(FAR_ATTRIBUTE)) cell.toggleAttribute(FAR_ATTRIBUTE, isFar)
    }
    if (hasAppeared) afterFrame(imageLoadGate.releaseVisible)
    const rendered = this.#rendered
    if (near.first < rendered.first || Math.min(near.end, this.sizes.rowCount) > rendered.end) this.scheduleCatchUp()
  }

  #isFar(row: number): boolean {
    return this.#painted !== undefined && (row < this.#painted.first || row >= this.#painted.end)
  }

  visibilityOf(index: number): RowVisibility | undefined {
    if (!this.isTVPage) return undefined
    const row = this.sizes.rowOf(index)
    const visibility = this.#visibilities.get(row) ?? { isFar: this.#isFar(row) }
    this.#visibilities.set(row, visibility)
    return visibility
  }

  scheduleCatchUp(): void {
    if (this.#isCatchUpScheduled) return
    this.#isCatchUpScheduled = true
    afterFrame(() => {
      this.#isCatchUpScheduled = false
      this.#catchUp()
    })
  }

  // Renders more rows: in a transition, unless a row in the viewport is missing.
  #catchUp(isAtRest = false): void {
    if (!this.cells.view?.element.isConnected) return
    const { sizes } = this
    const offset = this.cells.scrollOffset()
    const size = sizes.viewportOrWindow()
    const inView = { first: sizes.rowAt(offset), end: Math.min(sizes.rowAt(offset + size) + 1, sizes.rowCount) }
    const showsAll = this.#rendered.first <= inView.first && this.#rendered.end >= inView.end
    if (showsAll && !isAtRest && this.#isOnlyPassed()) return
    const next = this.isTVPage ? this.#withOneMoreRow(inView, showsAll) : this.#rowsAround(inView, showsAll)
    if (!next) return
    if (showsAll) startTransition(() => this.setRange(next))
    else this.setRange(next)
  }

  /** Whether the viewer of a television may only be passing this rail. */
  #isOnlyPassed(): boolean {
    if (!this.cells.horizontal || !isTV()) return false
    const direction = getLastDirection()
    const focused = getCurrentTarget()?.element ?? null
    return direction === 'up' || direction === 'down' || !this.cells.view?.element.contains(focused)
  }

  /**
   * Once the visible rows are rendered, a television's page grows by one row at a time: rendering several at once could
   * delay the next key press.
   */
  #withOneMoreRow(inView: RenderedRange, showsAll: boolean): RenderedRange | undefined {
    const { first, end } = this.#rendered
    const limit = this.#rowsAhead()
    const goal = { first: Math.max(0, inView.first - limit), end: Math.min(this.sizes.rowCount, inView.end + limit) }
    if (!showsAll) {
      const isElsewhere = end < inView.first || first > inView.end
      if (isElsewhere) return inView
      return {
        first: Math.max(Math.min(first, inView.first), goal.first),
        end: Math.min(Math.max(end, inView.end), goal.end),
      }
    }
    if (first <= goal.first && end >= goal.end) return undefined
    const growsAtEnd = this.#direction > 0 ? end < goal.end : first <= goal.first
    return {
      first: Math.max(growsAtEnd ? first : first - 1, goal.first),
      end: Math.min(growsAtEnd ? end + 1 : end, goal.end),
    }
  }

  #rowsAround(inView: RenderedRange, showsAll: boolean): RenderedRange | undefined {
    const { first, end } = inView
    const { first: from, end: to } = this.#rendered
    const { rowCount } = this.sizes
    const count = Math.max(1, end - first)
    const drawDistance = this.sizes.rowsOfDrawDistance()
    const { drawDistanceScale } = getPerfFlags()
    const front = Math.max(Math.ceil(Math.max(count, drawDistance) * drawDistanceScale), 2)
    const back = Math.ceil(Math.max(count / 2, drawDistance) * drawDistanceScale)
    const reach = (rows: number) => Math.ceil(rows / 2)
    const [before, after] = this.#direction > 0 ? [back, front] : [front, back]
    if (from <= Math.max(0, first - reach(before)) && to >= Math.min(rowCount, end + reach(after))) return undefined
    const next = { first: Math.max(0, first - before), end: Math.min(rowCount, end + after) }
    if (this.#direction !== this.#turn.direction) this.#turn = { direction: this.#direction, first }
    // Keeps rendered rows where the direction has changed, because going back and forth could otherwise remount them.
    const hasTurned = showsAll && first === this.#turn.first
    return hasTurned ? { first: Math.min(from, next.first), end: Math.max(to, next.end) } : next
  }
}
