// What a list knows outside React: which cells are drawn, where they stand, which one had the focus. It answers the
// focus layer within a key press; React follows after the frame.
import { startTransition } from 'react'
import { flushSync } from 'react-dom'
import { FOCUS_SCALE } from '../../app/constants'
import { isTV } from '../../app/device/platform'
import { getRealWidth, s } from '../../app/layout/sizes'
import { imageLoadGate, RESTS_MS } from '../../app/performance/imageLoadGate'
import { getPerfFlags } from '../../app/performance/performanceFlags'
import { getSize } from '../../host/window/windowSize'
import { getCurrentTarget, getLastDirection, settleSoon } from '../focus'
import { afterFrame } from '../frame'
import { placeInContent } from '../moving/position'
import { type Cells, type Direction, FOCUSED, nodeOf, type Place, type Scroller, type When } from '../nodes'
import { type GlidingView, scrollView, stopGlide } from '../scrolling/glide'
import { revealIn } from '../scrolling/reveal'
import { DEFAULT_VIEWPORT_OFFSET } from '../scrolling/scrollHints'
import { cellBeside } from './cellBeside'
import type { ListMetrics, ListProps } from './ItemSizeEvaluator'
import { uniqueKeys } from './itemKeys'
import type { RowMemory } from './rowMemory'
import type { Sight } from './sight'

/** Lines from `first` up to, not including, `end`. A line is a cell, or a row of cells in a grid. */
export type Drawn = { first: number; end: number }

/** Of a television's page, beyond each edge: a held arrow runs through them while the next ones are drawn. */
const RAILS_AHEAD = 10
/** Lines of a grid, which are cheaper. */
const LINES_AHEAD = 4
const FAR = 'data-far'
/** Until the rail that has the focus is prepared for a walk along it. */
let resting: ReturnType<typeof setTimeout> | undefined

export class ListModel<T> implements Cells, Scroller {
  keys: string[] = []
  columns = 1
  lineCount = 0
  /** Room above and below a rail's cells for the one that grows under the focus. */
  room = 0

  #props!: ListProps<T>
  #data?: readonly T[]
  #mayHaveMoved = false
  #cells = new Map<number, HTMLElement>()
  #indexes = new WeakMap<Element, number>()
  #sizes = new Map<string, number>()
  #average = 0
  #header?: number
  #focused?: Place
  #drawn: Drawn = { first: 0, end: 0 }
  #setDrawn: (drawn: Drawn) => void = () => {}
  #view?: GlidingView
  #ahead: 1 | -1 = 1
  /** The last change of direction that needed other lines, and the first line in view then. */
  #turn = { ahead: 1, first: -1 }
  #catchingUp = false
  #viewportSize = 0
  /** The viewport across the list. Cells are measured anew when it changes. */
  #breadth = 0
  #rows = new Map<string, RowMemory>()
  #near?: Drawn
  #sights = new Map<number, Sight>()
  /** Where the focused line begins in the content. */
  #focusedStart?: number
  /** Of the window that its cells are drawn for. */
  #scale = s(1)
  #width = getRealWidth()
  /** Where the viewer left the list: the cell next to its leading edge, and how far that begins before it. */
  #edge?: { index: number; before: number }
  /** Where it was scrolled for that after a new size. What lies before the cell may take its own size late. */
  #returnedTo?: number

  constructor(
    private readonly kept: RowMemory | undefined,
    private drawnFor: string,
  ) {
    this.#focused = kept?.focused
  }

  /** Rows of a page remember for the lists inside them; cells of a rail hold none. */
  rowMemoryOf(index: number): RowMemory | undefined {
    if (this.#horizontal || this.columns > 1) return undefined
    const key = this.keys[index] as string
    const memory = this.#rows.get(key) ?? {}
    this.#rows.set(key, memory)
    return memory
  }

  get #horizontal() {
    return this.#props.horizontal === true
  }

  /** The cells of the first drawing: what fits into the window. */
  start(props: ListProps<T>): Drawn {
    this.accept(props, this.drawnFor)
    const begin = this.kept?.offset
      ? this.lineAt(this.kept.offset * this.#scale)
      : this.#lineOf(Math.max(0, props.initialScrollIndex ?? props.initialFocusIndex ?? 0))
    const first = Math.min(begin, Math.max(0, this.lineCount - 1))
    // A page begins with its header: what lies below it can follow.
    const inView = props.ListHeaderComponent && first === 0 ? 0 : this.#linesInView()
    this.#drawn = { first: Math.max(0, first - 1), end: first + inView + 1 }
    return this.#drawn
  }

  accept(props: ListProps<T>, drawnFor: string): void {
    if (drawnFor !== this.drawnFor) this.#rescale()
    this.drawnFor = drawnFor
    this.#props = props
    const isGrid = props.type === 'grid' && (props.numColumns ?? 1) > 1
    this.columns = isGrid ? (props.numColumns ?? 1) : 1
    this.lineCount = Math.ceil(props.data.length / this.columns)
    if (this.#horizontal && props.itemHeight) this.room = roomFor(props.itemHeight)
    if (props.data === this.#data) return
    this.#mayHaveMoved = this.#data !== undefined
    this.#data = props.data
    this.#returnedTo = undefined
    this.keys = uniqueKeys(props.data, props.keyExtractor)
    this.#stayAtStart()
    // The item that had the focus keeps it wherever it stands now.
    const place = this.#focused && this.find(this.#focused, true)
    this.#focused = place === undefined ? undefined : { key: this.keys[place] as string, index: place }
  }

  /** Before all is drawn for another size: what stands at the leading edge will stand there again. */
  #rescale(): void {
    if (isTV()) this.#edge = this.#findEdge()
    const ratio = s(1) / this.#scale
    this.#scale = s(1)
    this.#width = getRealWidth()
    this.#average *= ratio
    for (const [key, size] of this.#sizes) this.#sizes.set(key, size * ratio)
    if (this.#edge) this.#edge = { index: this.#edge.index, before: this.#edge.before * ratio }
    this.#returnedTo = this.#edge && Number.NaN
    // That it stands elsewhere then is no move.
    this.#focusedStart = undefined
  }

  #findEdge() {
    const offset = this.#scrollOffset()
    if (offset < 1) return undefined
    let edge = { index: -1, before: offset }
    for (const index of [...this.#cells.keys()].sort((a, b) => a - b)) {
      const before = offset - (this.#startOfCell(index) ?? 0)
      if (Math.abs(before) < Math.abs(edge.before)) edge = { index, before }
    }
    return edge
  }

  #returnToEdge(): void {
    if (this.#returnedTo === undefined || !this.#edge) return
    if (Math.abs(this.#scrollOffset() - this.#returnedTo) > 1) {
      this.#returnedTo = undefined
      return
    }
    const { index, before } = this.#edge
    this.#header = undefined
    this.#focusedStart = undefined
    this.#scrollHere((index < 0 ? 0 : (this.#startOfCell(index) ?? this.offsetOf(index))) + before)
    this.#returnedTo = this.#scrollOffset()
  }

  /**
   * Another window moves the cells, and cuts the offset, before they are drawn for it. A tablet that is turned back shows what
   * it did before, though that didn't begin a line meanwhile.
   */
  #followViewer(): void {
    if (isTV() || this.#scale !== s(1) || this.#width !== getRealWidth()) return
    if (Math.abs(this.#scrollOffset() - (this.#returnedTo ?? Number.NaN)) <= 1) return
    this.#returnedTo = undefined
    this.#edge = this.#findEdge()
  }

  /** A rail that was left at its first tile is entered there again: what has arrived in front isn't passed over. */
  #stayAtStart(): void {
    const [key] = this.keys
    const focused = this.#focused
    if (!this.#horizontal || !key || focused?.index !== 0 || focused.key === key) return
    if (this.#startOfFocused() !== undefined) return
    this.#focused = { key, index: 0 }
    const list = this.#view && nodeOf(this.#view.element)
    if (list?.kind === 'container') list.last = undefined
  }

  attach(element: HTMLElement, content: HTMLElement, setDrawn: (drawn: Drawn) => void): () => void {
    this.#view = { element, content, horizontal: this.#horizontal, offset: 0 }
    this.#setDrawn = setDrawn
    // What an overlay holds is drawn before it stands in the page, and can't scroll until then.
    let isPlaced = element.isConnected
    if (isPlaced) this.#scrollToStart()
    const observer = new ResizeObserver(() => {
      const { clientWidth, clientHeight } = element
      const [size, breadth] = this.#horizontal ? [clientWidth, clientHeight] : [clientHeight, clientWidth]
      if (breadth !== this.#breadth) this.#sizes.clear()
      this.#breadth = breadth
      this.#header = undefined
      this.#headerSize()
      // Cells also grow by themselves, such as rows whose content is loaded later.
      this.#measure()
      // After a click, the focus that came meanwhile has scrolled nothing.
      if (!isPlaced && (!this.#focused || (this.#horizontal && this.#scrollOffset() === 0))) this.#scrollToStart()
      isPlaced = true
      this.#returnToEdge()
      this.#keepInPlace()
      // Rows also shrink and go by themselves, and those below them come into view.
      this.#showNear()
      if (size === this.#viewportSize) return
      this.#viewportSize = size
      this.#catchUpSoon()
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
    if (this.kept?.offset) this.scrollTo(this.kept.offset * this.#scale, false)
    else if (initial) this.scrollTo(this.offsetOf(initial) - (this.#viewportOffset() ?? 0), false)
  }

  /** Which lines to draw: those near the viewport, and the one that has the focus or gets it back. */
  linesToDraw(drawn: Drawn): number[] {
    const lines: number[] = []
    for (let line = Math.max(0, drawn.first); line < Math.min(drawn.end, this.lineCount); line++) lines.push(line)
    const focused = this.#focused && this.#lineOf(this.#focused.index)
    if (focused === undefined || focused >= this.lineCount) return lines
    if (focused < drawn.first) lines.unshift(focused)
    else if (focused >= drawn.end) lines.push(focused)
    return lines
  }

  addCell(index: number, element: HTMLElement): () => void {
    this.#cells.set(index, element)
    this.#indexes.set(element, index)
    return () => {
      if (this.#cells.get(index) === element) this.#cells.delete(index)
    }
  }

  /** After each drawing, before the picture. */
  afterDrawing(drawn: Drawn): void {
    if (drawn !== this.#drawn) {
      this.#drawn = drawn
      this.#catchUpSoon()
    }
    settleSoon()
    this.#returnToEdge()
    const mayHaveMoved = this.#mayHaveMoved
    if (mayHaveMoved) {
      this.#putRowsBack()
      // Cells that have come may stand in view, beyond those that are drawn.
      this.#catchUpSoon()
    }
    // Of a page that only grows, the size observer reads the places: by then it is laid out anyway.
    if (mayHaveMoved || !this.#isPage) {
      this.#keepInPlace()
      this.#measure()
    }
    this.#showNear()
  }

  /**
   * Each frame of a television's page costs what it paints, so lines out of sight are hidden. `before`: where the view
   * glides from. Only then is anything hidden that showed: a glide may still be under way.
   */
  #showNear(before?: number): void {
    if (!this.#isPage || !this.#view) return
    const { offset } = this.#view
    const size = this.#viewportSize || this.#windowSize()
    const start = Math.max(offset - size, Math.min(offset, before ?? offset))
    const end = Math.min(offset + size, Math.max(offset, before ?? offset)) + size
    const near = { first: this.lineAt(start - size / 4), end: this.lineAt(end + size / 4) + 1 }
    const kept = before === undefined ? this.#near : undefined
    const overlaps = kept && kept.first <= near.end && near.first <= kept.end
    this.#near = overlaps ? { first: Math.min(kept.first, near.first), end: Math.max(kept.end, near.end) } : near
    let hasNews = false
    for (const [index, cell] of this.#cells) {
      const isFar = this.#isFar(this.#lineOf(index))
      const sight = this.sightOf(index)
      hasNews ||= !isFar && sight?.isFar === true
      if (sight) sight.isFar = isFar
      if (isFar !== cell.hasAttribute(FAR)) cell.toggleAttribute(FAR, isFar)
    }
    if (hasNews) afterFrame(imageLoadGate.lookAgain)
    const drawn = this.#drawn
    if (near.first < drawn.first || Math.min(near.end, this.lineCount) > drawn.end) this.#catchUpSoon()
  }

  #isFar = (line: number) => this.#near !== undefined && (line < this.#near.first || line >= this.#near.end)

  sightOf(index: number): Sight | undefined {
    if (!this.#isPage) return undefined
    const line = this.#lineOf(index)
    const sight = this.#sights.get(line) ?? { isFar: this.#isFar(line) }
    this.#sights.set(line, sight)
    return sight
  }

  get #isPage() {
    return !this.#horizontal && isTV()
  }

  /** An element that takes another place in the page forgets how far it was scrolled. */
  #putRowsBack(): void {
    this.#mayHaveMoved = false
    for (const inner of this.#view?.content.querySelectorAll('.scrolls-x') ?? []) {
      const list = nodeOf(inner)
      if (list?.kind === 'container') list.cells?.putBack()
    }
  }

  putBack(): void {
    if (this.#view && this.#scrollOffset() !== this.#view.offset) this.#scrollHere(this.#view.offset)
  }

  /** Reads the sizes that aren't given. */
  #measure(): void {
    const { itemSize, itemHeight } = this.#props
    if (itemSize && (itemHeight || !this.#horizontal)) return
    if (!itemSize && this.#view?.element.offsetParent) {
      for (const [index, cell] of this.#cells) {
        if (index % this.columns > 0) continue
        // Some rows have nothing to show, and no size.
        this.#sizes.set(this.keys[index] as string, this.#horizontal ? cell.offsetWidth : cell.offsetHeight)
      }
      const known = [...this.#sizes.values()].filter(size => size > 0)
      if (known.length > 0) this.#average = known.reduce((sum, size) => sum + size) / known.length
    }
    const [cell] = this.#cells.values()
    if (!this.#horizontal || itemHeight || !cell) return
    const room = roomFor(cell.offsetHeight)
    if (room === this.room) return
    this.room = room
    this.#view?.content.style.setProperty('--room', `${room}px`)
  }

  /** What has the focus stays where the viewer sees it when something before it comes, goes or changes its size. */
  #keepInPlace(): void {
    const before = this.#focusedStart
    this.#focusedStart = this.#startOfFocused()
    if (!this.#view || before === undefined || this.#focusedStart === undefined) return
    const moved = this.#focusedStart - before
    // Places are read in whole units, so one unit more or less is no move.
    if (Math.abs(moved) <= 1) return
    const goal = this.#view.offset + moved
    if (!this.#showsTop(this.#focusedStart)) this.#scrollHere(goal)
    // Where the view can't follow, a glide that is under way would carry the focus out of it.
    if (Math.abs(this.#view.offset - goal) > 1) stopGlide(this.#view)
  }

  /** A page that shows its top goes on doing so, for a hero that comes late, while the focus stays in view. */
  #showsTop(focusedStart: number): boolean {
    const cell = this.#focused && this.#cells.get(this.#focused.index)
    const isAtTop = !this.#horizontal && this.#scrollOffset() === 0
    return isAtTop && focusedStart + (cell?.offsetHeight ?? 0) <= this.#viewportSize
  }

  /** A rail that the viewer of a television may only pass on the way up or down. */
  #isPassed(): boolean {
    if (!this.#horizontal || !isTV()) return false
    const direction = getLastDirection()
    return (
      direction === 'up' || direction === 'down' || !this.#view?.element.contains(getCurrentTarget()?.element ?? null)
    )
  }

  #startOfFocused(): number | undefined {
    const cell = this.#focused && this.#cells.get(this.#focused.index)
    return cell?.querySelector(`[${FOCUSED}]`) ? this.#startOfCell(this.#focused?.index ?? 0) : undefined
  }

  #startOfCell(index: number): number | undefined {
    const cell = this.#cells.get(index)
    return cell && this.#view && placeInContent(cell, this.#view.content)[this.#horizontal ? 'left' : 'top']
  }

  // Sizes and positions along the list

  #usualSize(): number {
    const { itemSize, estimatedItemSize } = this.#props
    return itemSize || this.#average || estimatedItemSize || this.#windowSize() / (this.#horizontal ? 6 : 3)
  }

  #lineSize(line: number): number {
    return this.#props.itemSize || (this.#sizes.get(this.keys[line * this.columns] as string) ?? this.#usualSize())
  }

  /** The length from one line to another, with the gaps between. */
  extent(from: number, to: number): number {
    if (to <= from) return 0
    const gap = this.#props.itemSeperatorSize ?? 0
    const gaps = (to - from - (to === this.lineCount ? 1 : 0)) * gap
    if (this.#props.itemSize) return (to - from) * this.#props.itemSize + gaps
    let length = gaps
    for (let line = from; line < to; line++) length += this.#lineSize(line)
    return length
  }

  offsetOf(index: number): number {
    return this.#headerSize() + this.extent(0, Math.min(this.#lineOf(index), this.lineCount - 1))
  }

  /** Kept until the content changes its size: a look at it lays the page out. */
  #headerSize(): number {
    if (!this.#props.ListHeaderComponent) return 0
    if (this.#header === undefined) {
      const header = this.#view?.content.querySelector<HTMLElement>(':scope > [data-edge="start"]')
      this.#header = this.#horizontal ? header?.offsetWidth : header?.offsetHeight
    }
    return this.#header ?? 0
  }

  lineAt(scrollOffset: number): number {
    const { itemSize, itemSeperatorSize = 0 } = this.#props
    const offset = scrollOffset - this.#headerSize()
    if (itemSize) return Math.max(0, Math.min(this.lineCount - 1, Math.floor(offset / (itemSize + itemSeperatorSize))))
    let line = 0
    for (let end = 0; line < this.lineCount - 1; line++) {
      end += this.#lineSize(line) + itemSeperatorSize
      if (end > offset) break
    }
    return line
  }

  #lineOf = (index: number) => Math.floor(index / this.columns)
  #windowSize = () => getSize('window')[this.#horizontal ? 'width' : 'height']
  #linesInView(): number {
    const size = this.#viewportSize || this.#props.estimatedViewportSize || this.#windowSize()
    return Math.max(1, Math.ceil(size / (this.#usualSize() + (this.#props.itemSeperatorSize ?? 0))))
  }

  // What the focus layer asks

  placeOf(element: Element): Place | undefined {
    const { content } = this.#view ?? {}
    for (let at: Element | null = element; at && at !== content; at = at.parentElement) {
      const index = this.#indexes.get(at)
      if (index !== undefined && this.#cells.get(index) === at) return { key: this.keys[index] as string, index }
    }
    return undefined
  }

  neighbour(index: number, direction: Direction): number | undefined {
    return cellBeside(index, direction, {
      count: this.keys.length,
      columns: this.columns,
      horizontal: this.#horizontal,
    })
  }

  draw(index: number, when: When): HTMLElement | undefined {
    const drawn = this.#cells.get(index)
    if (drawn || index < 0 || index >= this.keys.length) return drawn
    const line = this.#lineOf(index)
    const inView = this.#linesInView()
    const isBeside = line >= this.#drawn.first - 1 && line <= this.#drawn.end
    // A step needs one line more, a jump all that it will show.
    const next = isBeside
      ? { first: Math.min(this.#drawn.first, line), end: Math.max(this.#drawn.end, line + 1) }
      : { first: line - inView, end: line + inView + 1 }
    if (when === 'soon') this.#setDrawn(next)
    else flushSync(() => this.#setDrawn(next))
    return this.#cells.get(index)
  }

  find(place: Place, nearby: boolean): number | undefined {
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
    const offset = this.#scrollOffset()
    if (!this.#horizontal || isBeside || this.keys.length === 0 || offset < this.#headerSize() / 2) return undefined
    return offset > 0 ? this.lineAt(offset + this.#usualSize() / 2) : 0
  }

  noteFocus(index: number): void {
    if (this.#focused && index !== this.#focused.index) this.#ahead = index > this.#focused.index ? 1 : -1
    this.#focused = { key: this.keys[index] as string, index }
    this.#focusedStart = this.#startOfCell(index)
    this.#catchUpSoon()
    clearTimeout(resting)
    if (this.#horizontal) resting = setTimeout(() => this.#catchUp(true), RESTS_MS)
  }

  edges(): HTMLElement[] {
    return [...(this.#view?.content.querySelectorAll<HTMLElement>(':scope > [data-edge]') ?? [])]
  }

  // Scrolling

  #scrollSide = () => (this.#horizontal ? 'scrollLeft' : 'scrollTop')
  #scrollOffset = () => this.#view?.element[this.#scrollSide()] ?? 0

  #viewportOffset(): number | undefined {
    const { viewportOffset } = this.#props
    const given = typeof viewportOffset === 'function' ? viewportOffset() : viewportOffset
    return given ?? (this.#horizontal ? DEFAULT_VIEWPORT_OFFSET : undefined)
  }

  reveal(element: HTMLElement, repeatGap: number | undefined): void {
    if (!this.#view) return
    const before = this.#view.offset
    revealIn(this.#view, element, repeatGap, this.#viewportOffset())
    if (this.#view.offset !== before) this.#showNear(before)
  }

  metrics(): ListMetrics | undefined {
    if (!this.#view) return undefined
    const { element, content } = this.#view
    return {
      itemWidth: this.#usualSize(),
      itemSeperatorSize: this.#props.itemSeperatorSize ?? 0,
      scrollOffset: element.scrollLeft,
      viewportWidth: element.clientWidth,
      scrollableWidth: content.offsetWidth - element.clientWidth,
      totalItemCount: this.keys.length,
    }
  }

  scrollTo(offset: number, animated = true): void {
    if (!this.#view) return
    if (animated) scrollView(this.#view, offset)
    else this.#scrollHere(offset)
    this.#catchUpSoon()
  }

  #scrollHere(offset: number): void {
    if (!this.#view) return
    this.#view.element[this.#scrollSide()] = offset
    this.#view.offset = this.#scrollOffset()
    this.#showNear()
  }

  onScroll(): void {
    if (!this.#view) return
    this.#view.offset = this.#scrollOffset()
    this.#followViewer()
    this.#showNear()
    if (this.kept) this.kept.offset = this.#view.offset / this.#scale
    this.#catchUpSoon()
  }

  #catchUpSoon(): void {
    if (this.#catchingUp) return
    this.#catchingUp = true
    afterFrame(() => {
      this.#catchingUp = false
      this.#catchUp()
    })
  }

  // Draws what comes next before it is needed, in pauses between frames; what is in view already, at once.
  #catchUp(isAtRest = false): void {
    if (!this.#view?.element.isConnected) return
    const offset = this.#scrollOffset()
    const size = this.#viewportSize || this.#windowSize()
    const inView = { first: this.lineAt(offset), end: Math.min(this.lineAt(offset + size) + 1, this.lineCount) }
    const showsAll = this.#drawn.first <= inView.first && this.#drawn.end >= inView.end
    if (showsAll && !isAtRest && this.#isPassed()) return
    const next = this.#isPage ? this.#oneLineMore(inView, showsAll) : this.#linesAround(inView, showsAll)
    if (!next) return
    if (showsAll) startTransition(() => this.#setDrawn(next))
    else this.#setDrawn(next)
  }

  /** A page of a television grows line by line: several at once would keep a key waiting. */
  #oneLineMore(inView: Drawn, showsAll: boolean): Drawn | undefined {
    const { first, end } = this.#drawn
    if (!showsAll) {
      const isElsewhere = end < inView.first || first > inView.end
      return isElsewhere ? inView : { first: Math.min(first, inView.first), end: Math.max(end, inView.end) }
    }
    const usual = this.columns > 1 ? LINES_AHEAD : RAILS_AHEAD
    const most = Math.max(this.#linesOfDistance(), Math.ceil(usual * getPerfFlags().drawDistanceScale))
    const goal = { first: Math.max(0, inView.first - most), end: Math.min(this.lineCount, inView.end + most) }
    if (first <= goal.first && end >= goal.end) return undefined
    const growsAtEnd = this.#ahead > 0 ? end < goal.end : first <= goal.first
    return {
      first: Math.max(growsAtEnd ? first : first - 1, goal.first),
      end: Math.min(growsAtEnd ? end + 1 : end, goal.end),
    }
  }

  #linesAround(inView: Drawn, showsAll: boolean): Drawn | undefined {
    const { first, end } = inView
    const { first: from, end: to } = this.#drawn
    const count = Math.max(1, end - first)
    const more = this.#linesOfDistance()
    const { drawDistanceScale } = getPerfFlags()
    const front = Math.max(Math.ceil(Math.max(count, more) * drawDistanceScale), 2)
    const back = Math.ceil(Math.max(count / 2, more) * drawDistanceScale)
    const reach = (lines: number) => Math.ceil(lines / 2)
    const [before, after] = this.#ahead > 0 ? [back, front] : [front, back]
    if (from <= Math.max(0, first - reach(before)) && to >= Math.min(this.lineCount, end + reach(after)))
      return undefined
    const next = { first: Math.max(0, first - before), end: Math.min(this.lineCount, end + after) }
    if (this.#ahead !== this.#turn.ahead) this.#turn = { ahead: this.#ahead, first }
    // A turn drops nothing: going to and fro would make the same lines anew at every step.
    const hasTurned = showsAll && first === this.#turn.first
    return hasTurned ? { first: Math.min(from, next.first), end: Math.max(to, next.end) } : next
  }

  #linesOfDistance = () => Math.ceil((this.#props.drawDistance ?? 0) / this.#usualSize())
}

/** One unit to spare: places in the window are rarely whole. */
const roomFor = (height: number) => Math.ceil((height * (FOCUS_SCALE - 1)) / 2) + 1
