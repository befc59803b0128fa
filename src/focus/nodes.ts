// What the focus layer knows of an element. It stands beside the page's own tree, outside React, so that reading and
// moving the focus redraws nothing; which container an element is in, the page itself says.

import type { Rect } from './moving/nearest'

export type Direction = 'up' | 'down' | 'left' | 'right'

/** One focus key, or several of which the first registered one counts. */
export type FocusKeys = string | readonly string[]
export type ByDirection<T> = { [direction in Direction]?: T }

/** Asked at the key press where an arrow leads, in place of fixed keys. It may draw first what it then names. */
export type FindNextFocus = (direction: Direction) => FocusKeys | undefined

type Common = {
  element: HTMLElement
  focusKey?: string
  next: ByDirection<FocusKeys>
}

/** An element that can hold the focus. */
export type Target = Common & {
  kind: 'target'
  disabled?: boolean
  /** An outer element that gets the same mark, such as the box around a field. */
  outline?: HTMLElement | null
  /** Holds the focus for what is still to come. Nothing leads back to it. */
  isPlaceholder?: boolean
  /** It pays, deletes or leaves: a second press of the OK that has brought the focus here doesn't do it. */
  guarded?: boolean
  findNextFocus?: FindNextFocus
  onPress?: () => void
  onLongPress?: () => void
  onFocus?: () => void
  onBlur?: () => void
}

/** A group, a list, a screen or a scrolling view: something that focus enters and leaves. */
export type Container = Common & {
  kind: 'container'
  traps: ByDirection<boolean>
  destinations?: readonly string[]
  /** What had the focus inside it last. Entering leads back there, unless the container forgets. */
  last?: FocusMemory
  forgets?: boolean
  /** What had the focus before the container appeared, and gets it back when the container goes. */
  restoreTo?: FocusMemory
  /** What asked for the focus behind the container meanwhile: it gets it instead. */
  pendingFocus?: FocusMemory
  /**
   * 0: a page. Above that, what lies over the pages and over older layers: focus leaves it only when it is led out by
   * name, or when it closes.
   */
  layer?: number
  /** A screen has opened in it while another page covered it, and takes the focus once it shows. */
  hasNewScreen?: boolean
  onFocus?: () => void
  /** Told the arrow with which the focus left, if one did it. */
  onBlur?: (direction: Direction | undefined) => void
  cells?: ListCells
  scroller?: Scroller
}

export type FocusNode = Target | Container

/**
 * When a list draws a cell that is asked for: within the key press or click that needs it, or, where React is drawing
 * already, with its next drawing.
 */
export type RenderTiming = 'now' | 'soon'

/** What a list answers about its cells. */
export type ListCells = {
  /** The cell that holds this element. */
  placeOf(element: Element): CellPosition | undefined
  /** The next cell that way; the same one where the focus stays. */
  neighbour(index: number, direction: Direction): number | undefined
  /** The cell's element, once it is drawn. */
  draw(index: number, when: RenderTiming): HTMLElement | undefined
  /** Where the item stands now; if it is gone and `nearby` is set, what stands in its place. */
  find(place: CellPosition, nearby: boolean): number | undefined
  /** The cell that focus enters by, coming this way or by name. None: the nearest or first of what is in view. */
  entry(direction: Direction | undefined): number | undefined
  noteFocus(index: number): void
  /** Scrolls to where it was: an element that takes another place in the page forgets that. */
  putBack(): void
  /** The list's header and footer, which may hold targets of their own. */
  edges(): HTMLElement[]
}

/** A cell by the key of its item and by its position. */
export type CellPosition = { key: string; index: number }

/** An element that had the focus, with the cells that it stood in, the outermost first. */
export type FocusMemory = {
  target: Target
  cells: { list: Container; place: CellPosition }[]
  around: readonly Container[]
  /** The arrow that led there. */
  direction: Direction | undefined
  /** The place in the window that it had when it was removed. */
  stood?: Rect
}

export type Scroller = {
  /** Brings an element inside it into view. `repeatGap`: the time between two repeats while a key is held. */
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

/** The page or dialog that holds what these containers are around. */
export const focusLayerOf = (around: readonly Container[]): Container | undefined =>
  around.find(({ layer }) => layer !== undefined)

/** Marks what takes no part in focus, keys and back: a covered page, a screen in the background. */
export const BACKGROUND = 'data-background'

/** Whether another page has been opened over it. */
export const isCovered = (element: Element): boolean => element.closest(`[${BACKGROUND}="covered"]`) !== null

export const isInMenu = (element: Element): boolean => element.closest('[role="navigation"]') !== null

export const isReachable = (element: Element): boolean => element.isConnected && !element.closest(`[${BACKGROUND}]`)

/** Whether the element can have the focus now. */
export const isFocusableNow = (target: Target): boolean =>
  nodes.get(target.element) === target && isReachable(target.element)

/** Marks every element that can hold the focus, for people, tests and the search for the nearest one. */
export const FOCUSABLE_ATTRIBUTE = 'data-focusable'
export const FOCUSED_ATTRIBUTE = 'data-focused'
