// The state of a list outside React: its items, and which of them has or had the focus. So the focus can move through
// the list within a key press, and React renders what else is needed after the frame.
//
// `LineSizes` knows how long the rows are, `RenderWindow` decides which of them are rendered, and `ScrollAnchor` keeps
// the visible cells in place when something around them changes.
import { scheduleFocusUpdate } from '../focus'
import { type CellPosition, type Direction, type ListCells, nodeOf, type RenderTiming, type Scroller } from '../nodes'
import { revealIn } from '../scrolling/reveal'
import { DEFAULT_VIEWPORT_OFFSET } from '../scrolling/scrollHints'
import { smoothScrollTo } from '../scrolling/smoothScroll'
import { adjacentCellIndex } from './adjacentCell'
import { CellElements } from './cellElements'
import type { ListMetrics, ListProps } from './ItemSizeEvaluator'
import { uniqueKeys } from './itemKeys'
import { LineSizes } from './lineSizes'
import { type RenderedRange, RenderWindow } from './renderWindow'
import type { RowMemory } from './rowMemory'
import { ScrollAnchor } from './scrollAnchor'

export class ListModel<T> implements ListCells, Scroller {
  readonly sizes: LineSizes
  readonly lines: RenderWindow
  keys: string[] = []

  #cells: CellElements
  #anchor: ScrollAnchor
  #props!: ListProps<T>
  #data?: readonly T[]
  #hasNewData = false
  #focused?: CellPosition
  #rowMemories = new Map<string, RowMemory>()

  constructor(
    private readonly horizontal: boolean,
    private readonly rowMemory: RowMemory | undefined,
    private layoutVersion: string,
  ) {
    this.#cells = new CellElements(horizontal)
    this.sizes = new LineSizes(this.#cells)
    this.lines = new RenderWindow(this.#cells, this.sizes)
    this.#anchor = new ScrollAnchor(this.#cells, this.sizes)
    this.#focused = rowMemory?.focused
  }

  /** The memory for the list inside a row of a page. Cells of rails and grids contain no list. */
  rowMemoryOf(index: number): RowMemory | undefined {
    if (this.horizontal || this.sizes.columns > 1) return undefined
    const key = this.keys[index] as string
    const memory = this.#rowMemories.get(key) ?? {}
    this.#rowMemories.set(key, memory)
    return memory
  }

  start(props: ListProps<T>): RenderedRange {
    this.accept(props, this.layoutVersion)
    const firstRow = this.rowMemory?.offset
      ? this.sizes.lineAt(this.rowMemory.offset * this.#anchor.scale)
      : this.sizes.lineOf(Math.max(0, props.initialScrollIndex ?? props.initialFocusIndex ?? 0))
    return this.lines.start(firstRow, Boolean(props.ListHeaderComponent))
  }

  accept(props: ListProps<T>, layoutVersion: string): void {
    if (layoutVersion !== this.layoutVersion) this.#anchor.rescale()
    this.layoutVersion = layoutVersion
    this.#props = props
    this.sizes.accept(props)
    if (props.data === this.#data) return
    this.#hasNewData = this.#data !== undefined
    this.#data = props.data
    this.#anchor.forgetReturn()
    this.keys = uniqueKeys(props.data, props.keyExtractor)
    this.sizes.keys = this.keys
    this.#resetFocusToStart()
    // The item that had the focus keeps it at its new index.
    const index = this.#focused && this.find(this.#focused, true)
    this.#focused = index === undefined ? undefined : { key: this.keys[index] as string, index }
  }

  /**
   * A rail that was left at its first tile is entered at its first tile again, even if new items have been added before
   * the old one.
   */
  #resetFocusToStart(): void {
    const [key] = this.keys
    const focused = this.#focused
    if (!this.horizontal || !key || focused?.index !== 0 || focused.key === key) return
    if (this.#cells.hasFocus(0)) return
    this.#focused = { key, index: 0 }
    const list = this.#cells.view && nodeOf(this.#cells.view.element)
    if (list?.kind === 'container') list.last = undefined
  }

  attach(element: HTMLElement, content: HTMLElement, setRange: (range: RenderedRange) => void): () => void {
    const { horizontal, sizes, lines: renderWindow } = this
    this.#cells.view = { element, content, horizontal, offset: 0 }
    renderWindow.setDrawn = setRange
    // The content of an overlay is rendered before its element is in the document, and can't scroll until then.
    let isPlaced = element.isConnected
    if (isPlaced) this.#scrollToStart()
    const observer = new ResizeObserver(() => {
      const { clientWidth, clientHeight } = element
      const [size, breadth] = horizontal ? [clientWidth, clientHeight] : [clientHeight, clientWidth]
      sizes.measureAnew(breadth)
      // A focus that came meanwhile has already scrolled the list, except after a click, which scrolls nothing.
      if (!isPlaced && (!this.#focused || (horizontal && this.#cells.scrolled() === 0))) this.#scrollToStart()
      isPlaced = true
      this.#anchor.returnToEdge()
      this.#anchor.keepFocused(this.#focused?.index)
      // Rows may shrink or disappear without new props, which brings those below them into view.
      renderWindow.showNear()
      if (size === sizes.viewport) return
      sizes.viewport = size
      renderWindow.catchUpSoon()
    })
    observer.observe(element)
    observer.observe(content)
    return () => {
      observer.disconnect()
      if (this.rowMemory) this.rowMemory.focused = this.#focused
    }
  }

  #scrollToStart(): void {
    const { initialFocusIndex, initialScrollIndex } = this.#props
    const initial = initialScrollIndex ?? initialFocusIndex
    if (this.rowMemory?.offset) this.scrollTo(this.rowMemory.offset * this.#anchor.scale, false)
    else if (initial) this.scrollTo(this.sizes.offsetOf(initial) - (this.#viewportOffset() ?? 0), false)
  }

  linesToDraw(range: RenderedRange): number[] {
    return this.lines.toDraw(range, this.#focused && this.sizes.lineOf(this.#focused.index))
  }

  addCell(index: number, element: HTMLElement): () => void {
    return this.#cells.add(index, element)
  }

  /** Called after each render by React, before the browser paints. */
  afterDrawing(range: RenderedRange): void {
    this.lines.accept(range)
    scheduleFocusUpdate()
    this.#anchor.returnToEdge()
    const hasNewData = this.#hasNewData
    if (hasNewData) {
      this.#restoreRowScroll()
      // New cells may be in view, but outside the rendered range.
      this.lines.catchUpSoon()
    }
    // When a television's page only grows, its `ResizeObserver` measures it instead: by then the layout is done anyway.
    if (hasNewData || !this.lines.isPage) {
      this.#anchor.keepFocused(this.#focused?.index)
      this.sizes.measure()
    }
    this.lines.showNear()
  }

  /**
   * Restores the scroll offset of the rails in the rows, which the browser resets when an element moves in the
   * document.
   */
  #restoreRowScroll(): void {
    this.#hasNewData = false
    for (const rail of this.#cells.view?.content.querySelectorAll('.scrolls-x') ?? []) {
      const list = nodeOf(rail)
      if (list?.kind === 'container') list.cells?.putBack()
    }
  }

  // For the focus layer

  placeOf(element: Element): CellPosition | undefined {
    const index = this.#cells.indexOf(element)
    return index === undefined ? undefined : { key: this.keys[index] as string, index }
  }

  neighbour(index: number, direction: Direction): number | undefined {
    const { columns } = this.sizes
    return adjacentCellIndex(index, direction, { count: this.keys.length, columns, horizontal: this.horizontal })
  }

  draw(index: number, when: RenderTiming): HTMLElement | undefined {
    const { byIndex } = this.#cells
    if (!byIndex.has(index) && index >= 0 && index < this.keys.length) this.lines.draw(this.sizes.lineOf(index), when)
    return byIndex.get(index)
  }

  find(cell: CellPosition, nearby: boolean): number | undefined {
    if (this.keys[cell.index] === cell.key) return cell.index
    const index = this.keys.indexOf(cell.key)
    if (index >= 0) return index
    return nearby && this.keys.length > 0 ? Math.min(cell.index, this.keys.length - 1) : undefined
  }

  entry(direction: Direction | undefined): number | undefined {
    const { initialFocusIndex, disableFocusGroup } = this.#props
    if (this.#focused && !disableFocusGroup) return this.#focused.index
    if (!this.#focused && initialFocusIndex !== undefined && this.keys.length > 0) {
      return Math.min(initialFocusIndex, this.keys.length - 1)
    }
    // A rail that is entered from above or below gives the focus to its first visible cell, not to the nearest one.
    const isBeside = direction === 'left' || direction === 'right'
    const offset = this.#cells.scrolled()
    if (!this.horizontal || isBeside || this.keys.length === 0 || offset < this.sizes.header() / 2) return undefined
    return offset > 0 ? this.sizes.lineAt(offset + this.sizes.usual() / 2) : 0
  }

  noteFocus(index: number): void {
    const before = this.#focused?.index
    this.#focused = { key: this.keys[index] as string, index }
    this.#anchor.noteFocus(index)
    this.lines.follow(before, index)
  }

  edges(): HTMLElement[] {
    return [...(this.#cells.view?.content.querySelectorAll<HTMLElement>(':scope > [data-edge]') ?? [])]
  }

  putBack(): void {
    const { view } = this.#cells
    if (view && this.#cells.scrolled() !== view.offset) this.#scrollInstantly(view.offset)
  }

  // Scrolling

  #viewportOffset(): number | undefined {
    const { viewportOffset } = this.#props
    const offset = typeof viewportOffset === 'function' ? viewportOffset() : viewportOffset
    return offset ?? (this.horizontal ? DEFAULT_VIEWPORT_OFFSET : undefined)
  }

  reveal(element: HTMLElement, repeatGap: number | undefined): void {
    const { view } = this.#cells
    if (!view) return
    const before = view.offset
    revealIn(view, element, repeatGap, this.#viewportOffset())
    if (view.offset !== before) this.lines.showNear(before)
  }

  metrics(): ListMetrics | undefined {
    const { view } = this.#cells
    if (!view) return undefined
    const { element, content } = view
    return {
      itemWidth: this.sizes.usual(),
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
    this.lines.catchUpSoon()
  }

  #scrollInstantly(offset: number): void {
    this.#cells.scrollTo(offset)
    this.lines.showNear()
  }

  onScroll(): void {
    const { view } = this.#cells
    if (!view) return
    view.offset = this.#cells.scrolled()
    this.#anchor.followViewer()
    this.lines.showNear()
    if (this.rowMemory) this.rowMemory.offset = view.offset / this.#anchor.scale
    this.lines.catchUpSoon()
  }
}
