// What a list knows outside React: its items, and which one had the focus. It answers the focus layer within a key press;
// React follows after the frame. `lineSizes` knows how long its lines are, `renderWindow` which of them are drawn, and
// `scrollAnchor` where the viewer has it.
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
  #place: ScrollAnchor
  #props!: ListProps<T>
  #data?: readonly T[]
  #mayHaveMoved = false
  #focused?: CellPosition
  #rows = new Map<string, RowMemory>()

  constructor(
    private readonly horizontal: boolean,
    private readonly kept: RowMemory | undefined,
    private drawnFor: string,
  ) {
    this.#cells = new CellElements(horizontal)
    this.sizes = new LineSizes(this.#cells)
    this.lines = new RenderWindow(this.#cells, this.sizes)
    this.#place = new ScrollAnchor(this.#cells, this.sizes)
    this.#focused = kept?.focused
  }

  /** Rows of a page remember for the lists inside them; cells of a rail hold none. */
  rowMemoryOf(index: number): RowMemory | undefined {
    if (this.horizontal || this.sizes.columns > 1) return undefined
    const key = this.keys[index] as string
    const memory = this.#rows.get(key) ?? {}
    this.#rows.set(key, memory)
    return memory
  }

  start(props: ListProps<T>): RenderedRange {
    this.accept(props, this.drawnFor)
    const begin = this.kept?.offset
      ? this.sizes.lineAt(this.kept.offset * this.#place.scale)
      : this.sizes.lineOf(Math.max(0, props.initialScrollIndex ?? props.initialFocusIndex ?? 0))
    return this.lines.start(begin, Boolean(props.ListHeaderComponent))
  }

  accept(props: ListProps<T>, drawnFor: string): void {
    if (drawnFor !== this.drawnFor) this.#place.rescale()
    this.drawnFor = drawnFor
    this.#props = props
    this.sizes.accept(props)
    if (props.data === this.#data) return
    this.#mayHaveMoved = this.#data !== undefined
    this.#data = props.data
    this.#place.forgetReturn()
    this.keys = uniqueKeys(props.data, props.keyExtractor)
    this.sizes.keys = this.keys
    this.#stayAtStart()
    // The item that had the focus keeps it wherever it stands now.
    const place = this.#focused && this.find(this.#focused, true)
    this.#focused = place === undefined ? undefined : { key: this.keys[place] as string, index: place }
  }

  /** A rail that was left at its first tile is entered there again: what has arrived in front isn't passed over. */
  #stayAtStart(): void {
    const [key] = this.keys
    const focused = this.#focused
    if (!this.horizontal || !key || focused?.index !== 0 || focused.key === key) return
    if (this.#cells.hasFocus(0)) return
    this.#focused = { key, index: 0 }
    const list = this.#cells.view && nodeOf(this.#cells.view.element)
    if (list?.kind === 'container') list.last = undefined
  }

  attach(element: HTMLElement, content: HTMLElement, setDrawn: (drawn: RenderedRange) => void): () => void {
    const { horizontal, sizes, lines } = this
    this.#cells.view = { element, content, horizontal, offset: 0 }
    lines.setDrawn = setDrawn
    // What an overlay holds is drawn before it stands in the page, and can't scroll until then.
    let isPlaced = element.isConnected
    if (isPlaced) this.#scrollToStart()
    const observer = new ResizeObserver(() => {
      const { clientWidth, clientHeight } = element
      const [size, breadth] = horizontal ? [clientWidth, clientHeight] : [clientHeight, clientWidth]
      sizes.measureAnew(breadth)
      // After a click, the focus that came meanwhile has scrolled nothing.
      if (!isPlaced && (!this.#focused || (horizontal && this.#cells.scrolled() === 0))) this.#scrollToStart()
      isPlaced = true
      this.#place.returnToEdge()
      this.#place.keepFocused(this.#focused?.index)
      // Rows also shrink and go by themselves, and those below them come into view.
      lines.showNear()
      if (size === sizes.viewport) return
      sizes.viewport = size
      lines.catchUpSoon()
    })
    observer.observe(element)
    observer.observe(content)
    return () => {
      observer.disconnect()
      if (this.kept) this.kept.focused = this.#focused
    }
  }

  #scrollToStart(): void {
    const { initialFocusIndex, initialScrollIndex } = this.#props
    const initial = initialScrollIndex ?? initialFocusIndex
    if (this.kept?.offset) this.scrollTo(this.kept.offset * this.#place.scale, false)
    else if (initial) this.scrollTo(this.sizes.offsetOf(initial) - (this.#viewportOffset() ?? 0), false)
  }

  linesToDraw(drawn: RenderedRange): number[] {
    return this.lines.toDraw(drawn, this.#focused && this.sizes.lineOf(this.#focused.index))
  }

  addCell(index: number, element: HTMLElement): () => void {
    return this.#cells.add(index, element)
  }

  /** After each drawing, before the picture. */
  afterDrawing(drawn: RenderedRange): void {
    this.lines.accept(drawn)
    scheduleFocusUpdate()
    this.#place.returnToEdge()
    const mayHaveMoved = this.#mayHaveMoved
    if (mayHaveMoved) {
      this.#putRowsBack()
      // Cells that have come may stand in view, beyond those that are drawn.
      this.lines.catchUpSoon()
    }
    // Of a page that only grows, the size observer reads the places: by then it is laid out anyway.
    if (mayHaveMoved || !this.lines.isPage) {
      this.#place.keepFocused(this.#focused?.index)
      this.sizes.measure()
    }
    this.lines.showNear()
  }

  /** An element that takes another place in the page forgets how far it was scrolled. */
  #putRowsBack(): void {
    this.#mayHaveMoved = false
    for (const inner of this.#cells.view?.content.querySelectorAll('.scrolls-x') ?? []) {
      const list = nodeOf(inner)
      if (list?.kind === 'container') list.cells?.putBack()
    }
  }

  // What the focus layer asks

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

  find(place: CellPosition, nearby: boolean): number | undefined {
    if (this.keys[place.index] === place.key) return place.index
    const index = this.keys.indexOf(place.key)
    if (index >= 0) return index
    return nearby && this.keys.length > 0 ? Math.min(place.index, this.keys.length - 1) : undefined
  }

  entry(direction: Direction | undefined): number | undefined {
    const { initialFocusIndex, disableFocusGroup } = this.#props
    if (this.#focused && !disableFocusGroup) return this.#focused.index
    if (!this.#focused && initialFocusIndex !== undefined && this.keys.length > 0) {
      return Math.min(initialFocusIndex, this.keys.length - 1)
    }
    // A rail that is entered from above or below begins with its first cell in view, wherever the focus comes from.
    const isBeside = direction === 'left' || direction === 'right'
    const offset = this.#cells.scrolled()
    if (!this.horizontal || isBeside || this.keys.length === 0 || offset < this.sizes.header() / 2) return undefined
    return offset > 0 ? this.sizes.lineAt(offset + this.sizes.usual() / 2) : 0
  }

  noteFocus(index: number): void {
    const before = this.#focused?.index
    this.#focused = { key: this.keys[index] as string, index }
    this.#place.noteFocus(index)
    this.lines.follow(before, index)
  }

  edges(): HTMLElement[] {
    return [...(this.#cells.view?.content.querySelectorAll<HTMLElement>(':scope > [data-edge]') ?? [])]
  }

  putBack(): void {
    const { view } = this.#cells
    if (view && this.#cells.scrolled() !== view.offset) this.#scrollHere(view.offset)
  }

  // Scrolling

  #viewportOffset(): number | undefined {
    const { viewportOffset } = this.#props
    const given = typeof viewportOffset === 'function' ? viewportOffset() : viewportOffset
    return given ?? (this.horizontal ? DEFAULT_VIEWPORT_OFFSET : undefined)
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
    else this.#scrollHere(offset)
    this.lines.catchUpSoon()
  }

  #scrollHere(offset: number): void {
    this.#cells.scrollTo(offset)
    this.lines.showNear()
  }

  onScroll(): void {
    const { view } = this.#cells
    if (!view) return
    view.offset = this.#cells.scrolled()
    this.#place.followViewer()
    this.lines.showNear()
    if (this.kept) this.kept.offset = view.offset / this.#place.scale
    this.lines.catchUpSoon()
  }
}
