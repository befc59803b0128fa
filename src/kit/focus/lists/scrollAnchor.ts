// Corrects a list's scroll offset when the size of its cells or of the window changes (scroll anchoring).
import { isTV } from '../../../base/app/device/platform'
import { isResizePending } from '../../../base/app/layout/layoutSize'
import { getRealWidth, s } from '../../../base/app/layout/sizes'
import { stopSmoothScroll } from '../scrolling/smoothScroll'
import type { CellElements } from './cellElements'
import type { RowSizes } from './rowSizes'

export class ScrollAnchor {
  /** The layout scale for which the cells are rendered. */
  scale = s(1)
  #width = getRealWidth()
  /** The offset of the focused cell in the content. */
  #focusedStart?: number
  /**
   * The cell closest to the list's leading edge (-1: the start of the content), and the distance by which it begins
   * `before` that edge.
   */
  #anchor?: { index: number; before: number }
  /** After `rescale`, the offset to which the list has scrolled back (`NaN` until it has). */
  #restoredOffset?: number

  constructor(
    private readonly cells: CellElements,
    private readonly sizes: RowSizes,
  ) {}

  noteFocus(index: number): void {
    this.#focusedStart = this.cells.startOf(index)
  }

  /** Scrolls as far as the focused cell has moved in the content. */
  keepFocusedInPlace(index: number | undefined): void {
    const { view } = this.cells
    const before = this.#focusedStart
    this.#focusedStart = index !== undefined && this.cells.hasFocus(index) ? this.cells.startOf(index) : undefined
    if (!view || index === undefined || before === undefined || this.#focusedStart === undefined) return
    // Until the cells are rendered for the window's new size, the list must not follow their movements.
    if (this.#isOutdated()) return
    const moved = this.#focusedStart - before
    // Offsets are rounded, so a difference of 1 may be no movement.
    if (Math.abs(moved) <= 1) return
    const goal = view.offset + moved
    if (!this.#showsTop(this.#focusedStart, index)) this.cells.scrollTo(goal)
    // If the list hasn't scrolled by the whole distance, a running scroll animation might move the focused cell out of
    // view.
    if (Math.abs(view.offset - goal) > 1) stopSmoothScroll(view)
  }

  /**
   * A page that shows its top keeps showing it while the focused cell is visible there, so that a hero that loads late
   * isn't scrolled away.
   */
  #showsTop(focusedStart: number, index: number): boolean {
    const isAtTop = !this.cells.horizontal && this.cells.scrollOffset() === 0
    return isAtTop && focusedStart + (this.cells.byIndex.get(index)?.offsetHeight ?? 0) <= this.sizes.viewport
  }

  /** Called before the cells are rendered for a new layout version, for example after a change of the window's size. */
  rescale(): void {
    if (isTV()) this.#anchor = this.#findAnchor()
    const ratio = s(1) / this.scale
    this.scale = s(1)
    this.#width = getRealWidth()
    this.sizes.rescale(ratio)
    if (this.#anchor) this.#anchor = { index: this.#anchor.index, before: this.#anchor.before * ratio }
    this.#restoredOffset = this.#anchor && Number.NaN
    // The focused cell may have another offset in the new layout, which `keepFocusedInPlace` must not correct.
    this.#focusedStart = undefined
  }

  #findAnchor() {
    const offset = this.cells.scrollOffset()
    if (offset < 1) return undefined
    let anchor = { index: -1, before: offset }
    for (const index of [...this.cells.byIndex.keys()].sort((a, b) => a - b)) {
      const before = offset - (this.cells.startOf(index) ?? 0)
      if (Math.abs(before) < Math.abs(anchor.before)) anchor = { index, before }
    }
    return anchor
  }

  restoreAnchor(): void {
    if (this.#restoredOffset === undefined || !this.#anchor) return
    if (Math.abs(this.cells.scrollOffset() - this.#restoredOffset) > 1) {
      this.#restoredOffset = undefined
      return
    }
    const { index, before } = this.#anchor
    this.sizes.forgetHeaderSize()
    this.#focusedStart = undefined
    this.cells.scrollTo((index < 0 ? 0 : (this.cells.startOf(index) ?? this.sizes.offsetOf(index))) + before)
    this.#restoredOffset = this.cells.scrollOffset()
  }

  #isOutdated(): boolean {
    return !isTV() && (isResizePending() || this.scale !== s(1) || this.#width !== getRealWidth())
  }

  /** Called when the list gets new items, because the anchor's index may refer to another item then. */
  cancelRestore(): void {
    this.#restoredOffset = undefined
  }

  onScroll(): void {
    if (isTV() || this.#isOutdated()) return
    if (Math.abs(this.cells.scrollOffset() - (this.#restoredOffset ?? Number.NaN)) <= 1) return
    this.#restoredOffset = undefined
    this.#anchor = this.#findAnchor()
  }
}
