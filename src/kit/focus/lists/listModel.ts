// The state of a list outside React.
import { scheduleFocusUpdate } from '../focus'
import { type CellId, type Direction, type ListCells, nodeOf, type RenderTiming, type Scroller } from '../nodes'
import { scrollIntoViewOf } from '../scrolling/reveal'
import { DEFAULT_VIEWPORT_OFFSET } from '../scrolling/scrollHints'
import { smoothScrollTo } from '../scrolling/smoothScroll'
import { adjacentCellIndex } from './adjacentCell'
import { CellElements } from './cellElements'
import type { ListMetrics, ListProps } from './ItemSizeEvaluator'
import { uniqueKeys } from './itemKeys'
import { type RenderedRange, RenderWindow } from './renderWindow'
import type { RowMemory } from './rowMemory'
import { RowSizes } from './rowSizes'
import { ScrollAnchor } from './scrollAnchor'

/**
 * Holds what must outlast a single render. The component calls `start` once, then `setProps`
 * during each render and `afterRender` in a layout effect. Scrolling does nothing until `attach`
 * has supplied the elements.
 */
export class ListModel<T> implements ListCells, Scroller {
  readonly sizes: RowSizes
  readonly renderWindow: RenderWindow
  keys: string[] = []

  #cells: CellElements
  #anchor: ScrollAnchor
  #props!: ListProps<T>
  #data?: readonly T[]
  /**
   * True from a change of `data` until `afterRender` has handled it. The first data doesn't count.
   */
  #hasNewData = false
  /**
   * The cell that last had the focus. Its key finds the item again in new data, and its index is
   * the fallback if the item is gone.
   */
  #focused?: CellId
  /**
   * Keyed by item, not by index, so that a rail keeps its offset and focus when its row moves or
   * is unmounted for a while.
   */
  #rowMemories = new Map<string, RowMemory>()

  constructor(
    private readonly horizontal: boolean,
    private readonly rowMemory: RowMemory | undefined,
    private layoutVersion: string,
  ) {
    this.#cells = new CellElements(horizontal)
    this.sizes = new RowSizes(this.#cells)
    this.renderWindow = new RenderWindow(this.#cells, this.sizes)
    this.#anchor = new ScrollAnchor(this.#cells, this.sizes)
    // Set before `start`, whose call of `setProps` looks this cell up in the current data.
    this.#focused = rowMemory?.focused
  }

  /** The saved scroll offset and focus of the list inside a row. */
  rowMemoryOf(index: number): RowMemory | undefined {
    if (this.horizontal || this.sizes.columns > 1) return undefined
    const key = this.keys[index] as string
    const memory = this.#rowMemories.get(key) ?? {}
    this.#rowMemories.set(key, memory)
    return memory
  }

  start(props: ListProps<T>): RenderedRange {
    this.setProps(props, this.layoutVersion)
    // A saved offset of 0 counts as none, so the initial index decides then.
    const firstRow = this.rowMemory?.offset
      ? this.sizes.rowAt(this.rowMemory.offset * this.#anchor.scale)
      : this.sizes.rowOf(Math.max(0, props.initialScrollIndex ?? props.initialFocusIndex ?? 0))
    return this.renderWindow.start(firstRow, Boolean(props.ListHeaderComponent))
  }

  setProps(props: ListProps<T>, layoutVersion: string): void {
    if (layoutVersion !== this.layoutVersion) this.#anchor.rescale()
    this.layoutVersion = layoutVersion
    this.#props = props
    this.sizes.setProps(props)
    // Compared by identity: an array that was changed in place keeps its old keys.
    if (props.data === this.#data) return
    this.#hasNewData = this.#data !== undefined
    this.#data = props.data
    this.#anchor.cancelRestore()
    this.keys = uniqueKeys(props.data, props.keyExtractor)
    this.sizes.keys = this.keys
    // Must run before the lookup below, which would otherwise follow the old first tile. If a rail
    // was left at `a` and its data becomes `n, a`, it now remembers `n` at 0, not `a` at 1.
    this.#resetFocusToStart()
    // Updates `#focused`, whose item may have another index now.
    const index = this.#focused && this.findIndex(this.#focused, true)
    // If the item was removed, the cell now at its index takes over, or the last one. An empty
    // list remembers nothing.
    this.#focused = index === undefined ? undefined : { key: this.keys[index] as string, index }
  }

  /** If a rail was left at its first tile, it remembers the one that is first now. */
  #resetFocusToStart(): void {
    const [key] = this.keys
    const focused = this.#focused
    if (!this.horizontal || !key || focused?.index !== 0 || focused.key === key) return
    // While the first tile actually has the focus, the memory stays with its item.
    if (this.#cells.hasFocus(0)) return
    this.#focused = { key, index: 0 }
    const list = this.#cells.view && nodeOf(this.#cells.view.element)
    // The container remembers the focused element separately, so that has to be forgotten as well.
    if (list?.kind === 'container') list.lastFocus = undefined
  }

  attach(element: HTMLElement, content: HTMLElement, setRange: (range: RenderedRange) => void): () => void {
    const { horizontal, sizes, renderWindow } = this
    this.#cells.view = { element, content, horizontal, offset: 0 }
    renderWindow.setRange = setRange
    // False if the list is in an overlay that isn't in the document yet: the list can't scroll until then.
    let isPlaced = element.isConnected
    // Runs within a layout effect, so the first painted frame is already scrolled.
    if (isPlaced) this.#scrollToStart()
    const observer = new ResizeObserver(() => {
      const { clientWidth, clientHeight } = element
      // `size` is measured along the list, `breadth` across it.
      const [size, breadth] = horizontal ? [clientWidth, clientHeight] : [clientHeight, clientWidth]
      sizes.remeasure(breadth)
      // Skips the initial scroll if the focus may have scrolled the list already.
      if (!isPlaced && (!this.#focused || (horizontal && this.#cells.scrollOffset() === 0))) this.#scrollToStart()
      isPlaced = true
      this.#anchor.restoreAnchor()
      this.#anchor.keepFocusedInPlace(this.#focused?.index)
      // Updated here, too, because rows can shrink without new props, so that others move into view.
      renderWindow.updateVisibility()
      // The content is observed, too, but only a new viewport length calls for other rows.
      if (size === sizes.viewport) return
      sizes.viewport = size
      renderWindow.scheduleCatchUp()
    })
    observer.observe(element)
    observer.observe(content)
    return () => {
      observer.disconnect()
      // Saved on unmounting, for the next model that is created with the same row memory.
      if (this.rowMemory) this.rowMemory.focused = this.#focused
    }
  }

  #scrollToStart(): void {
    const { initialFocusIndex, initialScrollIndex } = this.#props
    const initial = initialScrollIndex ?? initialFocusIndex
    // The saved offset goes first, then the initial index. A cell at 900 with a viewport offset of
    // 100 scrolls the list to 800. Index 0 needs no scrolling.
    if (this.rowMemory?.offset) this.scrollTo(this.rowMemory.offset * this.#anchor.scale, false)
    else if (initial) this.scrollTo(this.sizes.offsetOf(initial) - (this.#viewportOffset() ?? 0), false)
  }

  rowsToRender(range: RenderedRange): number[] {
    return this.renderWindow.rowsToRender(range, this.#focused && this.sizes.rowOf(this.#focused.index))
  }

  addCell(index: number, element: HTMLElement): () => void {
    return this.#cells.add(index, element)
  }

  /** Called in a layout effect after each render. */
  afterRender(range: RenderedRange): void {
    // Comes first, because `updateVisibility` below compares the rows near the viewport with the
    // recorded range.
    this.renderWindow.onRendered(range)
    scheduleFocusUpdate()
    this.#anchor.restoreAnchor()
    // Copied, because `#restoreRowScroll` clears the field before the second check.
    const hasNewData = this.#hasNewData
    if (hasNewData) {
      this.#restoreRowScroll()
      // Renders cells that are in view, but outside the rendered range.
      this.renderWindow.scheduleCatchUp()
    }
    // Without new data, a television's page isn't measured here, because that would force a layout.
    if (hasNewData || !this.renderWindow.isTVPage) {
      this.#anchor.keepFocusedInPlace(this.#focused?.index)
      this.sizes.measure()
    }
    this.renderWindow.updateVisibility()
  }

  /**
   * Restores the scroll offset of the rails in the rows, which the browser resets when an element moves in the
   * document.
   */
  #restoreRowScroll(): void {
    this.#hasNewData = false
    for (const rail of this.#cells.view?.content.querySelectorAll('.scrolls-x') ?? []) {
      const list = nodeOf(rail)
      if (list?.kind === 'container') list.cells?.restoreScroll()
    }
  }

  cellOf(element: Element): CellId | undefined {
    const index = this.#cells.indexOf(element)
    return index === undefined ? undefined : { key: this.keys[index] as string, index }
  }

  neighbour(index: number, direction: Direction): number | undefined {
    const { columns } = this.sizes
    return adjacentCellIndex(index, direction, { count: this.keys.length, columns, horizontal: this.horizontal })
  }

  renderCell(index: number, when: RenderTiming): HTMLElement | undefined {
    const { byIndex } = this.#cells
    // An index outside the data renders nothing and gives undefined.
    if (!byIndex.has(index) && index >= 0 && index < this.keys.length)
      this.renderWindow.renderRow(this.sizes.rowOf(index), when)
    // With the timing `soon`, the cell is usually still missing here. Otherwise the render was
    // synchronous, and `addCell` has registered the cell by now.
    return byIndex.get(index)
  }

  findIndex(cell: CellId, nearby: boolean): number | undefined {
    // The usual case, which avoids searching all keys.
    if (this.keys[cell.index] === cell.key) return cell.index
    const index = this.keys.indexOf(cell.key)
    if (index >= 0) return index
    // With `nearby`, a lost cell 7 in a list of 5 items becomes cell 4.
    return nearby && this.keys.length > 0 ? Math.min(cell.index, this.keys.length - 1) : undefined
  }

  /**
   * Undefined means that the list has no preference for a cell.
   */
  entry(direction: Direction | undefined): number | undefined {
    const { initialFocusIndex, disableFocusGroup } = this.#props
    if (this.#focused && !disableFocusGroup) return this.#focused.index
    if (!this.#focused && initialFocusIndex !== undefined && this.keys.length > 0) {
      return Math.min(initialFocusIndex, this.keys.length - 1)
    }
    // Otherwise, a rail entered from above or below focuses a cell near its leading edge, unless it shows most of its
    // header.
    const isBeside = direction === 'left' || direction === 'right'
    const offset = this.#cells.scrollOffset()
    if (!this.horizontal || isBeside || this.keys.length === 0 || offset < this.sizes.header() / 2) return undefined
    // Half a cell is added to skip a cell that is mostly scrolled out. With cells of 200 and no
    // header or gaps, offset 450 looks at 550 and finds cell 2, while offset 550 looks at 650 and
    // finds cell 3.
    return offset > 0 ? this.sizes.rowAt(offset + this.sizes.typicalSize() / 2) : 0
  }

  noteFocus(index: number): void {
    // Read before it is overwritten, because the render window derives the direction of movement
    // from both indexes.
    const before = this.#focused?.index
    this.#focused = { key: this.keys[index] as string, index }
    this.#anchor.noteFocus(index)
    this.renderWindow.onFocusMoved(before, index)
  }

  headerAndFooter(): HTMLElement[] {
    // `:scope >` excludes the headers and footers of lists nested in the rows.
    return [...(this.#cells.view?.content.querySelectorAll<HTMLElement>(':scope > [data-edge]') ?? [])]
  }

  restoreScroll(): void {
    const { view } = this.#cells
    // `view.offset` still holds the offset from before the browser's reset. This works only until
    // the scroll event of that reset arrives, as `onScroll` then overwrites it.
    if (view && this.#cells.scrollOffset() !== view.offset) this.#scrollInstantly(view.offset)
  }

  #viewportOffset(): number | undefined {
    const { viewportOffset } = this.#props
    const offset = typeof viewportOffset === 'function' ? viewportOffset() : viewportOffset
    // Without a value, a rail uses the default offset, and a vertical list has none.
    return offset ?? (this.horizontal ? DEFAULT_VIEWPORT_OFFSET : undefined)
  }

  reveal(element: HTMLElement, repeatGap: number | undefined): void {
    const { view } = this.#cells
    if (!view) return
    const before = view.offset
    scrollIntoViewOf(view, element, repeatGap, this.#viewportOffset())
    // Passing the old offset keeps the rows that are passed on the way visible, up to one
    // viewport. From 0 to 600 with a viewport of 1000, that covers 0 to 1600 plus the margins.
    if (view.offset !== before) this.renderWindow.updateVisibility(before)
  }

  metrics(): ListMetrics | undefined {
    const { view } = this.#cells
    if (!view) return undefined
    const { element, content } = view
    return {
      itemWidth: this.sizes.typicalSize(),
      itemSeperatorSize: this.#props.itemSeperatorSize ?? 0,
      scrollOffset: element.scrollLeft,
      viewportWidth: element.clientWidth,
      scrollableWidth: content.offsetWidth - element.clientWidth,
      totalItemCount: this.keys.length,
    }
  }

  scrollTo(offset: number, animated = true): void {
    const { view } = this.#cells
    if (!view) return
    if (animated) smoothScrollTo(view, offset)
    else this.#scrollInstantly(offset)
    this.renderWindow.scheduleCatchUp()
  }

  #scrollInstantly(offset: number): void {
    this.#cells.scrollTo(offset)
    // Updated at once, because the browser's scroll event arrives later.
    this.renderWindow.updateVisibility()
  }

  onScroll(): void {
    const { view } = this.#cells
    if (!view) return
    // Noted first, because `updateVisibility` and the row memory read it below.
    view.offset = this.#cells.scrollOffset()
    this.#anchor.onScroll()
    this.renderWindow.updateVisibility()
    // Saved without the scale, so that it still fits after the layout changes: at a scale of 1.5,
    // offset 300 is saved as 200, and `#scrollToStart` multiplies it by the scale of that time.
    if (this.rowMemory) this.rowMemory.offset = view.offset / this.#anchor.scale
    this.renderWindow.scheduleCatchUp()
  }
}
