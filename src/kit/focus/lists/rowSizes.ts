// Computes the length and the offset of rows. A row is a single cell, or in a grid the cells side by side.
import { FOCUS_SCALE } from '../../../base/app/constants'
import { getSize } from '../../../base/host/window/windowSize'
import type { CellElements } from './cellElements'
import type { ListProps } from './ItemSizeEvaluator'

type SizeProps = Pick<
  ListProps<unknown>,
  | 'data'
  | 'type'
  | 'numColumns'
  | 'itemSize'
  | 'itemHeight'
  | 'itemSeperatorSize'
  | 'estimatedItemSize'
  | 'estimatedViewportSize'
  | 'drawDistance'
  | 'ListHeaderComponent'
>

export class RowSizes {
  /** The keys of the cells. */
  keys: readonly string[] = []
  columns = 1
  rowCount = 0
  /** Padding above and below a rail's cells, for the focused cell, which may grow. */
  focusPadding = 0
  /** Length of the visible part of the list; 0 until it is measured. */
  viewport = 0

  #props!: SizeProps
  #measured = new Map<string, number>()
  #average = 0
  #header?: number
  /** The viewport's size across the list. */
  #breadth = 0

  constructor(private readonly cells: CellElements) {}

  setProps(props: SizeProps): void {
    this.#props = props
    const isGrid = props.type === 'grid' && (props.numColumns ?? 1) > 1
    this.columns = isGrid ? (props.numColumns ?? 1) : 1
    this.rowCount = Math.ceil(props.data.length / this.columns)
    if (this.cells.horizontal && props.itemHeight) this.focusPadding = focusPaddingFor(props.itemHeight)
  }

  rowOf(index: number): number {
    return Math.floor(index / this.columns)
  }

  /** The length of the rows `from` to `to - 1`, with the gaps after them. */
  extent(from: number, to: number): number {
    if (to <= from) return 0
    const gap = this.#props.itemSeperatorSize ?? 0
    const gaps = (to - from - (to === this.rowCount ? 1 : 0)) * gap
    if (this.#props.itemSize) return (to - from) * this.#props.itemSize + gaps
    let length = gaps
    for (let row = from; row < to; row++) length += this.#rowSize(row)
    return length
  }

  offsetOf(index: number): number {
    return this.header() + this.extent(0, Math.min(this.rowOf(index), this.rowCount - 1))
  }

  rowAt(scrollOffset: number): number {
    const { itemSize, itemSeperatorSize = 0 } = this.#props
    const offset = scrollOffset - this.header()
    if (itemSize) return Math.max(0, Math.min(this.rowCount - 1, Math.floor(offset / (itemSize + itemSeperatorSize))))
    let row = 0
    for (let end = 0; row < this.rowCount - 1; row++) {
      end += this.#rowSize(row) + itemSeperatorSize
      if (end > offset) break
    }
    return row
  }

  typicalSize(): number {
    const { itemSize, estimatedItemSize } = this.#props
    return itemSize || this.#average || estimatedItemSize || this.#window() / (this.cells.horizontal ? 6 : 3)
  }

  #rowSize(row: number): number {
    return this.#props.itemSize || (this.#measured.get(this.keys[row * this.columns] as string) ?? this.typicalSize())
  }

  #window(): number {
    return getSize('window')[this.cells.horizontal ? 'width' : 'height']
  }

  viewportOrWindow(): number {
    return this.viewport || this.#window()
  }

  rowsInView(): number {
    const size = this.viewport || this.#props.estimatedViewportSize || this.#window()
    return Math.max(1, Math.ceil(size / (this.typicalSize() + (this.#props.itemSeperatorSize ?? 0))))
  }

  /** How many rows the `drawDistance` of the list covers. */
  rowsOfDrawDistance(): number {
    return Math.ceil((this.#props.drawDistance ?? 0) / this.typicalSize())
  }

  /** Cached, because reading the length can force a layout. */
  header(): number {
    if (!this.#props.ListHeaderComponent) return 0
    if (this.#header === undefined) {
      const header = this.cells.view?.content.querySelector<HTMLElement>(':scope > [data-edge="start"]')
      this.#header = this.cells.horizontal ? header?.offsetWidth : header?.offsetHeight
    }
    return this.#header ?? 0
  }

  forgetHeaderSize(): void {
    this.#header = undefined
  }

  /** Measures the sizes that the props don't give. */
  measure(): void {
    const { itemSize, itemHeight } = this.#props
    const { horizontal, view, byIndex } = this.cells
    if (itemSize && (itemHeight || !horizontal)) return
    if (!itemSize && view?.element.offsetParent) {
      for (const [index, cell] of byIndex) {
        if (index % this.columns > 0) continue
        // The size 0 of a row without content is stored too. Otherwise the row would count with the average size.
        this.#measured.set(this.keys[index] as string, horizontal ? cell.offsetWidth : cell.offsetHeight)
      }
      const sizes = [...this.#measured.values()].filter(size => size > 0)
      if (sizes.length > 0) this.#average = sizes.reduce((sum, size) => sum + size) / sizes.length
    }
    const [cell] = byIndex.values()
    if (!horizontal || itemHeight || !cell) return
    const padding = focusPaddingFor(cell.offsetHeight)
    if (padding === this.focusPadding) return
    this.focusPadding = padding
    view?.content.style.setProperty('--focus-padding', `${padding}px`)
  }

  /** Called when the list or its content has changed its size. */
  remeasure(breadth: number): void {
    if (breadth !== this.#breadth) this.#measured.clear()
    this.#breadth = breadth
    this.forgetHeaderSize()
    this.header()
    // Needed here, too, because cells can change their size without new props, such as rows whose content loads late.
    this.measure()
  }

  rescale(ratio: number): void {
    this.#average *= ratio
    for (const [key, size] of this.#measured) this.#measured.set(key, size * ratio)
  }
}

/** The space that the focused cell needs on each side to grow. One pixel is added for rounding. */
const focusPaddingFor = (height: number) => Math.ceil((height * (FOCUS_SCALE - 1)) / 2) + 1
