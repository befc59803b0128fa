// Which lines of a list are drawn: those in view at once, and what comes next before it is needed. Of what a television's
// page has drawn ahead, only what is near is painted.
import { startTransition } from 'react'
import { flushSync } from 'react-dom'
import { isTV } from '../../app/device/platform'
import { IDLE_MS, imageLoadGate } from '../../app/performance/imageLoadGate'
import { getPerfFlags } from '../../app/performance/performanceFlags'
import { getCurrentTarget, getLastDirection } from '../focus'
import { afterFrame } from '../frame'
import type { RenderTiming } from '../nodes'
import type { CellElements } from './cellElements'
import type { LineSizes } from './lineSizes'
import type { LineVisibility } from './lineVisibility'

/** Lines from `first` up to, not including, `end`. */
export type RenderedRange = { first: number; end: number }

/** Of a television's page, beyond each edge: a held arrow runs through them while the next ones are drawn. */
const RAILS_AHEAD = 10
/** Lines of a grid, which are cheaper. */
const LINES_AHEAD = 4
const FAR = 'data-far'
/** Until the rail that has the focus is prepared for a walk along it. */
let resting: ReturnType<typeof setTimeout> | undefined

export class RenderWindow {
  /** Has React draw other lines. */
  setDrawn: (drawn: RenderedRange) => void = () => {}

  #drawn: RenderedRange = { first: 0, end: 0 }
  #ahead: 1 | -1 = 1
  /** The last change of direction that needed other lines, and the first line in view then. */
  #turn = { ahead: 1, first: -1 }
  #catchingUp = false
  #near?: RenderedRange
  #sights = new Map<number, LineVisibility>()

  constructor(
    private readonly cells: CellElements,
    private readonly sizes: LineSizes,
  ) {}

  /** A television's page grows line by line ahead of the focus, and hides what is out of sight. */
  get isPage(): boolean {
    return !this.cells.horizontal && isTV()
  }

  /** The lines of the first drawing: what fits into the window. */
  start(begin: number, hasHeader: boolean): RenderedRange {
    const first = Math.min(begin, Math.max(0, this.sizes.lineCount - 1))
    // A page begins with its header: what lies below it can follow.
    const inView = hasHeader && first === 0 ? 0 : this.sizes.linesInView()
    this.#drawn = { first: Math.max(0, first - 1), end: first + inView + 1 }
    return this.#drawn
  }

  /** Those near the viewport, and the one that has the focus or gets it back. */
  toDraw({ first, end }: RenderedRange, focused: number | undefined): number[] {
    const { lineCount } = this.sizes
    const lines: number[] = []
    for (let line = Math.max(0, first); line < Math.min(end, lineCount); line++) lines.push(line)
    if (focused === undefined || focused >= lineCount) return lines
    if (focused < first) lines.unshift(focused)
    else if (focused >= end) lines.push(focused)
    return lines
  }

  /** What React has drawn now. */
  accept(drawn: RenderedRange): void {
    if (drawn === this.#drawn) return
    this.#drawn = drawn
    this.catchUpSoon()
  }

  /** Draws a line that the focus moves to. */
  draw(line: number, when: RenderTiming): void {
    const { first, end } = this.#drawn
    const inView = this.sizes.linesInView()
    const isBeside = line >= first - 1 && line <= end
    // A step needs one line more, a jump all that it will show.
    const next = isBeside
      ? this.#withoutLeft({ first: Math.min(first, line), end: Math.max(end, line + 1) }, line)
      : { first: line - inView, end: line + inView + 1 }
    if (when === 'soon') this.setDrawn(next)
    else flushSync(() => this.setDrawn(next))
  }

  /** A held arrow that outruns the drawing leaves lines behind. With all of them, each step would cost more than the last. */
  #withoutLeft({ first, end }: RenderedRange, line: number): RenderedRange {
    if (!this.isPage) return { first, end }
    const near = this.sizes.linesInView() + this.#linesAhead()
    return { first: Math.max(first, line - near), end: Math.min(end, line + near + 1) }
  }

  #linesAhead(): number {
    const usual = this.sizes.columns > 1 ? LINES_AHEAD : RAILS_AHEAD
    return Math.max(this.sizes.linesOfDrawDistance(), Math.ceil(usual * getPerfFlags().drawDistanceScale))
  }

  /** The focus moves from one cell to another. */
  follow(from: number | undefined, to: number): void {
    if (from !== undefined && to !== from) this.#ahead = to > from ? 1 : -1
    this.catchUpSoon()
    clearTimeout(resting)
    if (this.cells.horizontal) resting = setTimeout(() => this.#catchUp(true), IDLE_MS)
  }

  // What is painted

  /**
   * Each frame of a television's page costs what it paints, so lines out of sight are hidden. `before`: where the view
   * glides from. Only then is anything hidden that showed: a glide may still be under way.
   */
  showNear(before?: number): void {
    const { view, byIndex } = this.cells
    if (!this.isPage || !view) return
    const { offset } = view
    const size = this.sizes.viewportOrWindow()
    const start = Math.max(offset - size, Math.min(offset, before ?? offset))
    const end = Math.min(offset + size, Math.max(offset, before ?? offset)) + size
    const near = { first: this.sizes.lineAt(start - size / 4), end: this.sizes.lineAt(end + size / 4) + 1 }
    const kept = before === undefined ? this.#near : undefined
    const overlaps = kept && kept.first <= near.end && near.first <= kept.end
    this.#near = overlaps ? { first: Math.min(kept.first, near.first), end: Math.max(kept.end, near.end) } : near
    let hasNews = false
    for (const [index, cell] of byIndex) {
      const isFar = this.#isFar(this.sizes.lineOf(index))
      const sight = this.sightOf(index)
      hasNews ||= !isFar && sight?.isFar === true
      if (sight) sight.isFar = isFar
      if (isFar !== cell.hasAttribute(FAR)) cell.toggleAttribute(FAR, isFar)
    }
    if (hasNews) afterFrame(imageLoadGate.releaseVisible)
    const drawn = this.#drawn
    if (near.first < drawn.first || Math.min(near.end, this.sizes.lineCount) > drawn.end) this.catchUpSoon()
  }

  #isFar(line: number): boolean {
    return this.#near !== undefined && (line < this.#near.first || line >= this.#near.end)
  }

  sightOf(index: number): LineVisibility | undefined {
    if (!this.isPage) return undefined
    const line = this.sizes.lineOf(index)
    const sight = this.#sights.get(line) ?? { isFar: this.#isFar(line) }
    this.#sights.set(line, sight)
    return sight
  }

  // What is drawn ahead

  catchUpSoon(): void {
    if (this.#catchingUp) return
    this.#catchingUp = true
    afterFrame(() => {
      this.#catchingUp = false
      this.#catchUp()
    })
  }

  // Draws what comes next before it is needed, in pauses between frames; what is in view already, at once.
  #catchUp(isAtRest = false): void {
    if (!this.cells.view?.element.isConnected) return
    const { sizes } = this
    const offset = this.cells.scrolled()
    const size = sizes.viewportOrWindow()
    const inView = { first: sizes.lineAt(offset), end: Math.min(sizes.lineAt(offset + size) + 1, sizes.lineCount) }
    const showsAll = this.#drawn.first <= inView.first && this.#drawn.end >= inView.end
    if (showsAll && !isAtRest && this.#isPassed()) return
    const next = this.isPage ? this.#oneLineMore(inView, showsAll) : this.#linesAround(inView, showsAll)
    if (!next) return
    if (showsAll) startTransition(() => this.setDrawn(next))
    else this.setDrawn(next)
  }

  /** A rail that the viewer of a television may only pass on the way up or down. */
  #isPassed(): boolean {
    if (!this.cells.horizontal || !isTV()) return false
    const direction = getLastDirection()
    const focused = getCurrentTarget()?.element ?? null
    return direction === 'up' || direction === 'down' || !this.cells.view?.element.contains(focused)
  }

  /** A page of a television grows line by line: several at once would keep a key waiting. */
  #oneLineMore(inView: RenderedRange, showsAll: boolean): RenderedRange | undefined {
    const { first, end } = this.#drawn
    const most = this.#linesAhead()
    const goal = { first: Math.max(0, inView.first - most), end: Math.min(this.sizes.lineCount, inView.end + most) }
    if (!showsAll) {
      const isElsewhere = end < inView.first || first > inView.end
      if (isElsewhere) return inView
      return {
        first: Math.max(Math.min(first, inView.first), goal.first),
        end: Math.min(Math.max(end, inView.end), goal.end),
      }
    }
    if (first <= goal.first && end >= goal.end) return undefined
    const growsAtEnd = this.#ahead > 0 ? end < goal.end : first <= goal.first
    return {
      first: Math.max(growsAtEnd ? first : first - 1, goal.first),
      end: Math.min(growsAtEnd ? end + 1 : end, goal.end),
    }
  }

  #linesAround(inView: RenderedRange, showsAll: boolean): RenderedRange | undefined {
    const { first, end } = inView
    const { first: from, end: to } = this.#drawn
    const { lineCount } = this.sizes
    const count = Math.max(1, end - first)
    const more = this.sizes.linesOfDrawDistance()
    const { drawDistanceScale } = getPerfFlags()
    const front = Math.max(Math.ceil(Math.max(count, more) * drawDistanceScale), 2)
    const back = Math.ceil(Math.max(count / 2, more) * drawDistanceScale)
    const reach = (lines: number) => Math.ceil(lines / 2)
    const [before, after] = this.#ahead > 0 ? [back, front] : [front, back]
    if (from <= Math.max(0, first - reach(before)) && to >= Math.min(lineCount, end + reach(after))) return undefined
    const next = { first: Math.max(0, first - before), end: Math.min(lineCount, end + after) }
    if (this.#ahead !== this.#turn.ahead) this.#turn = { ahead: this.#ahead, first }
    // A turn drops nothing: going to and fro would make the same lines anew at every step.
    const hasTurned = showsAll && first === this.#turn.first
    return hasTurned ? { first: Math.min(from, next.first), end: Math.max(to, next.end) } : next
  }
}
