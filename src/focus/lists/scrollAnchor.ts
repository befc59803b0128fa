// Keeps a list where the viewer has it: at the cell that has the focus when something before that comes, goes or changes
// its size, and at the cell next to the leading edge when all is drawn for a window of another size.
import { isTV } from '../../app/device/platform'
import { isResizePending } from '../../app/layout/layoutSize'
import { getRealWidth, s } from '../../app/layout/sizes'
import { stopSmoothScroll } from '../scrolling/smoothScroll'
import type { CellElements } from './cellElements'
import type { LineSizes } from './lineSizes'

export class ScrollAnchor {
  /** Of the window that the cells are drawn for. */
  scale = s(1)
  #width = getRealWidth()
  /** Where the focused cell begins in the content. */
  #focusedStart?: number
  /** Where the viewer left the list: the cell next to its leading edge, and how far that begins before it. */
  #edge?: { index: number; before: number }
  /** Where it was scrolled for that after a new size. What lies before the cell may take its own size late. */
  #returnedTo?: number

  constructor(
    private readonly cells: CellElements,
    private readonly sizes: LineSizes,
  ) {}

  noteFocus(index: number): void {
    this.#focusedStart = this.cells.startOf(index)
  }

  /** What has the focus stays where the viewer sees it when something before it comes, goes or changes its size. */
  keepFocused(index: number | undefined): void {
    const { view } = this.cells
    const before = this.#focusedStart
    this.#focusedStart = index !== undefined && this.cells.hasFocus(index) ? this.cells.startOf(index) : undefined
    if (!view || index === undefined || before === undefined || this.#focusedStart === undefined) return
    // The menu's room follows a turned tablet before the cells do.
    if (this.#isOutdated()) return
    const moved = this.#focusedStart - before
    // Places are read in whole units, so one unit more or less is no move.
    if (Math.abs(moved) <= 1) return
    const goal = view.offset + moved
    if (!this.#showsTop(this.#focusedStart, index)) this.cells.scrollTo(goal)
    // Where the view can't follow, a glide that is under way would carry the focus out of it.
    if (Math.abs(view.offset - goal) > 1) stopSmoothScroll(view)
  }

  /** A page that shows its top goes on doing so, for a hero that comes late, while the focus stays in view. */
  #showsTop(focusedStart: number, index: number): boolean {
    const isAtTop = !this.cells.horizontal && this.cells.scrolled() === 0
    return isAtTop && focusedStart + (this.cells.byIndex.get(index)?.offsetHeight ?? 0) <= this.sizes.viewport
  }

  /** Before all is drawn for another size: what stands at the leading edge will stand there again. */
  rescale(): void {
    if (isTV()) this.#edge = this.#findEdge()
    const ratio = s(1) / this.scale
    this.scale = s(1)
    this.#width = getRealWidth()
    this.sizes.rescale(ratio)
    if (this.#edge) this.#edge = { index: this.#edge.index, before: this.#edge.before * ratio }
    this.#returnedTo = this.#edge && Number.NaN
    // That it stands elsewhere then is no move.
    this.#focusedStart = undefined
  }

  #findEdge() {
    const offset = this.cells.scrolled()
    if (offset < 1) return undefined
    let edge = { index: -1, before: offset }
    for (const index of [...this.cells.byIndex.keys()].sort((a, b) => a - b)) {
      const before = offset - (this.cells.startOf(index) ?? 0)
      if (Math.abs(before) < Math.abs(edge.before)) edge = { index, before }
    }
    return edge
  }

  returnToEdge(): void {
    if (this.#returnedTo === undefined || !this.#edge) return
    if (Math.abs(this.cells.scrolled() - this.#returnedTo) > 1) {
      this.#returnedTo = undefined
      return
    }
    const { index, before } = this.#edge
    this.sizes.forgetHeader()
    this.#focusedStart = undefined
    this.cells.scrollTo((index < 0 ? 0 : (this.cells.startOf(index) ?? this.sizes.offsetOf(index))) + before)
    this.#returnedTo = this.cells.scrolled()
  }

  /** The window has another size than the cells are drawn for. */
  #isOutdated(): boolean {
    return !isTV() && (isResizePending() || this.scale !== s(1) || this.#width !== getRealWidth())
  }

  /** Other items stand there now. */
  forgetReturn(): void {
    this.#returnedTo = undefined
  }

  /**
   * Another window moves the cells, and cuts the offset, before they are drawn for it. A tablet that is turned back shows what
   * it did before, though that didn't begin a line meanwhile.
   */
  followViewer(): void {
    if (isTV() || this.#isOutdated()) return
    if (Math.abs(this.cells.scrolled() - (this.#returnedTo ?? Number.NaN)) <= 1) return
    this.#returnedTo = undefined
    this.#edge = this.#findEdge()
  }
}
