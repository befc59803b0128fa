// How long each line of a list is, and where it begins: as given, else read from the drawn cells, else like those. A line
// is a cell, or a row of cells in a grid.
import { FOCUS_SCALE } from '../../app/constants'
import { getSize } from '../../host/window/windowSize'
import type { CellElements } from './cellElements'
import type { ListProps } from './ItemSizeEvaluator'

type Given = Pick<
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

export class LineSizes {
  /** Of the cells. A line keeps its size by the key of its first one. */
  keys: readonly string[] = []
  columns = 1
  lineCount = 0
  /** Room above and below a rail's cells for the one that grows under the focus. */
  room = 0
  /** How much of the list shows at once; 0 until that is measured. */
  viewport = 0

  #given!: Given
  #known = new Map<string, number>()
  #average = 0
  #header?: number
  /** The viewport across the list. Cells are measured anew when it changes. */
  #breadth = 0

  constructor(private readonly cells: CellElements) {}

  accept(given: Given): void {
    this.#given = given
    const isGrid = given.type === 'grid' && (given.numColumns ?? 1) > 1
    this.columns = isGrid ? (given.numColumns ?? 1) : 1
    this.lineCount = Math.ceil(given.data.length / this.columns)
    if (this.cells.horizontal && given.itemHeight) this.room = roomFor(given.itemHeight)
  }

  lineOf(index: number): number {
    return Math.floor(index / this.columns)
  }

  /** The length from one line to another, with the gaps between. */
  extent(from: number, to: number): number {
    if (to <= from) return 0
    const gap = this.#given.itemSeperatorSize ?? 0
    const gaps = (to - from - (to === this.lineCount ? 1 : 0)) * gap
    if (this.#given.itemSize) return (to - from) * this.#given.itemSize + gaps
    let length = gaps
    for (let line = from; line < to; line++) length += this.#lineSize(line)
    return length
  }

  offsetOf(index: number): number {
    return this.header() + this.extent(0, Math.min(this.lineOf(index), this.lineCount - 1))
  }

  lineAt(scrollOffset: number): number {
    const { itemSize, itemSeperatorSize = 0 } = this.#given
    const offset = scrollOffset - this.header()
    if (itemSize) return Math.max(0, Math.min(this.lineCount - 1, Math.floor(offset / (itemSize + itemSeperatorSize))))
    let line = 0
    for (let end = 0; line < this.lineCount - 1; line++) {
      end += this.#lineSize(line) + itemSeperatorSize
      if (end > offset) break
    }
    return line
  }

  usual(): number {
    const { itemSize, estimatedItemSize } = this.#given
    return itemSize || this.#average || estimatedItemSize || this.#window() / (this.cells.horizontal ? 6 : 3)
  }

  #lineSize(line: number): number {
    return this.#given.itemSize || (this.#known.get(this.keys[line * this.columns] as string) ?? this.usual())
  }

  #window(): number {
    return getSize('window')[this.cells.horizontal ? 'width' : 'height']
  }

  viewportOrWindow(): number {
    return this.viewport || this.#window()
  }

  linesInView(): number {
    const size = this.viewport || this.#given.estimatedViewportSize || this.#window()
    return Math.max(1, Math.ceil(size / (this.usual() + (this.#given.itemSeperatorSize ?? 0))))
  }

  /** How many lines the list wants drawn beyond its viewport. */
  linesOfDrawDistance(): number {
    return Math.ceil((this.#given.drawDistance ?? 0) / this.usual())
  }

  /** Kept until the content changes its size: a look at it lays the page out. */
  header(): number {
    if (!this.#given.ListHeaderComponent) return 0
    if (this.#header === undefined) {
      const header = this.cells.view?.content.querySelector<HTMLElement>(':scope > [data-edge="start"]')
      this.#header = this.cells.horizontal ? header?.offsetWidth : header?.offsetHeight
    }
    return this.#header ?? 0
  }

  forgetHeader(): void {
    this.#header = undefined
  }

  /** Reads the sizes that aren't given. */
  measure(): void {
    const { itemSize, itemHeight } = this.#given
    const { horizontal, view, byIndex } = this.cells
    if (itemSize && (itemHeight || !horizontal)) return
    if (!itemSize && view?.element.offsetParent) {
      for (const [index, cell] of byIndex) {
        if (index % this.columns > 0) continue
        // Some rows have nothing to show, and no size.
        this.#known.set(this.keys[index] as string, horizontal ? cell.offsetWidth : cell.offsetHeight)
      }
      const known = [...this.#known.values()].filter(size => size > 0)
      if (known.length > 0) this.#average = known.reduce((sum, size) => sum + size) / known.length
    }
    const [cell] = byIndex.values()
    if (!horizontal || itemHeight || !cell) return
    const room = roomFor(cell.offsetHeight)
    if (room === this.room) return
    this.room = room
    view?.content.style.setProperty('--room', `${room}px`)
  }

  /** Once the list or its content has another size. */
  measureAnew(breadth: number): void {
    if (breadth !== this.#breadth) this.#known.clear()
    this.#breadth = breadth
    this.forgetHeader()
    this.header()
    // Cells also grow by themselves, such as rows whose content is loaded later.
    this.measure()
  }

  /** What was measured in a window of another size. */
  rescale(ratio: number): void {
    this.#average *= ratio
    for (const [key, size] of this.#known) this.#known.set(key, size * ratio)
  }
}

/** One unit to spare: places in the window are rarely whole. */
const roomFor = (height: number) => Math.ceil((height * (FOCUS_SCALE - 1)) / 2) + 1
