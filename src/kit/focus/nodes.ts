// The records in which the focus system describes the focusable elements and the containers around them.

import type { Rect } from './moving/nearest'

export type Direction = 'up' | 'down' | 'left' | 'right'

/** One focus key, or several in order of priority. */
export type FocusKeys = string | readonly string[]
export type ByDirection<T> = { [direction in Direction]?: T }

/** Says at a key press where the arrow leads. */
export type FindNextFocus = (direction: Direction) => FocusKeys | undefined

type Common = {
  element: HTMLElement
  focusKey?: string
  next: ByDirection<FocusKeys>
}

export type Target = Common & {
  kind: 'target'
  disabled?: boolean
  /** An outer element that is marked as focused too. */
  outline?: HTMLElement | null
  /** Stands in for other elements, for example while they load. */
  isPlaceholder?: boolean
  /** Ignores presses that may not have been meant for it. */
  guarded?: boolean
  findNextFocus?: FindNextFocus
  onPress?: () => void
  onLongPress?: () => void
  onFocus?: () => void
  onBlur?: () => void
}

/** Something that the focus enters and leaves, such as a `FocusGroup`, a list, a page or a dialog. */
export type Container = Common & {
  kind: 'container'
  traps: ByDirection<boolean>
  destinations?: readonly string[]
  replacements?: readonly string[]
  /** The last focused element inside, except placeholders. */
  lastFocus?: FocusMemory
  forgetsFocus?: boolean
  /** The element that had the focus before the container appeared. */
  restoreTo?: FocusMemory
  /** An element that requested the focus behind the open container. It is preferred to `restoreTo`. */
  pendingFocus?: FocusMemory
  /** 0: a page. Higher: a dialog or another overlay. */
  layer?: number
  /** A `Screen` has opened inside while another page covered the container. */
  hasNewScreen?: boolean
  onFocus?: () => void
  /** Called when the focus has left the container, with the arrow key that was pressed, if there was one. */
  onBlur?: (direction: Direction | undefined) => void
  cells?: ListCells
  scroller?: Scroller
}

export type FocusNode = Target | Container

/**
 * When a list renders a requested cell: `now`, within the key press or click that needs it, or `soon`, with React's
 * next render. Only `soon` works while React is rendering.
 */
export type RenderTiming = 'now' | 'soon'

/** The interface through which the focus system finds and renders the cells of a list. */
export type ListCells = {
  /** The cell that holds this element. */
  cellOf(element: Element): CellId | undefined
  /**
   * The index of the next cell in that direction. It is the same index if the focus stays, and undefined if the focus
   * leaves the cells.
   */
  neighbour(index: number, direction: Direction): number | undefined
  /**
   * The cell's element, rendered first if necessary; undefined if the list has no such cell, or renders it later
   * (`soon`).
   */
  renderCell(index: number, when: RenderTiming): HTMLElement | undefined
  /**
   * The item's index. If the item is gone and `nearby` is set, the index of the cell that took its place, or of the
   * last one.
   */
  findIndex(cell: CellId, nearby: boolean): number | undefined
  /**
   * The index of the cell that the list suggests when the focus enters it; undefined if the positions of the cells
   * decide.
   */
  entry(direction: Direction | undefined): number | undefined
  noteFocus(index: number): void
  /**
   * Restores the scroll offset, which the browser resets when the list's element moves to another place in the
   * document.
   */
  restoreScroll(): void
  /** The list's header and footer, which may hold targets of their own. */
  headerAndFooter(): HTMLElement[]
}

/** Identifies a cell by the key of its item, and by its index in case the item is gone. */
export type CellId = { key: string; index: number }

/** An element that has had or requested the focus, and the list cells around it, the outermost first. */
export type FocusMemory = {
  target: Target
  cells: { list: Container; cell: CellId }[]
  ancestors: readonly Container[]
  /** The arrow key that moved the focus to the element. */
  direction: Direction | undefined
  /** The element's rectangle in the window when it was removed. */
  lastRect?: Rect
}

export type Scroller = {
  /** Scrolls the element into view. `repeatGap`: the time between two repeats while a key is held. */
  reveal(element: HTMLElement, repeatGap: number | undefined): void
}

const nodes = new WeakMap<Element, FocusNode>()

export const nodeOf = (element: Element): FocusNode | undefined => nodes.get(element)

export function addNode(node: FocusNode): void {
  nodes.set(node.element, node)
}

export function removeNode(node: FocusNode): void {
  if (nodes.get(node.element) === node) nodes.delete(node.element)
}

/** The containers around an element, the innermost first. */
export function containersAround(element: Element): Container[] {
  const found: Container[] = []
  for (let outer = element.parentElement; outer; outer = outer.parentElement) {
    const node = nodes.get(outer)
    if (node?.kind === 'container') found.push(node)
  }
  return found
}

/** The page or overlay that these containers belong to. */
export const focusLayerOf = (containers: readonly Container[]): Container | undefined =>
  containers.find(({ layer }) => layer !== undefined)

/** The page or overlay that contains the element. */
export const focusLayerAround = (element: Element) => focusLayerOf(containersAround(element))

/** Marks an element whose contents can't have the focus, such as a covered page or a slide beside the current one. */
export const BACKGROUND = 'data-background'

/** Whether another page covers the element's page. */
export const isCovered = (element: Element): boolean => element.closest(`[${BACKGROUND}="covered"]`) !== null

export const isInMenu = (element: Element): boolean => element.closest('[role="navigation"]') !== null

export const isReachable = (element: Element): boolean => element.isConnected && !element.closest(`[${BACKGROUND}]`)

export const isFocusableNow = (target: Target): boolean =>
  nodes.get(target.element) === target && isReachable(target.element)

export const FOCUSABLE_ATTRIBUTE = 'data-focusable'
export const FOCUSED_ATTRIBUTE = 'data-focused'
