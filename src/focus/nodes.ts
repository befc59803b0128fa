// What the focus layer knows of an element. It stands beside the page's own tree, outside React, so that reading and
// moving the focus redraws nothing; which container an element is in, the page itself says.

export type Direction = 'up' | 'down' | 'left' | 'right'

export const DIRECTIONS = { UP: 'up', DOWN: 'down', LEFT: 'left', RIGHT: 'right' } as const
export const SCREEN_STATES = { BACKGROUND: 'background', FOREGROUND: 'foreground' } as const

/** One focus key, or several of which the first registered one counts. */
export type FocusKeys = string | readonly string[]
export type ByDirection<T> = { [direction in Direction]?: T }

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
  last?: Memory
  forgets?: boolean
  /** What had the focus before the container appeared, and gets it back when the container goes. */
  opener?: Memory
  /** Lies over the page: focus leaves it only when it is led out by name, or when it closes. */
  isLayer?: boolean
  onFocus?: () => void
  /** Told the arrow with which the focus left, if one did it. */
  onBlur?: (direction: Direction | undefined) => void
  cells?: Cells
  scroller?: Scroller
}

export type Node = Target | Container

/** What a list answers about its cells. */
export type Cells = {
  /** The cell that holds this element. */
  placeOf(element: Element): Place | undefined
  neighbour(index: number, direction: Direction): number | undefined
  /** The cell's element. One that isn't drawn yet is drawn at once, or, where that can't be, soon. */
  draw(index: number, when: 'now' | 'soon'): HTMLElement | undefined
  /** Where the item stands now; if it is gone and `nearby` is set, what stands in its place. */
  find(place: Place, nearby: boolean): number | undefined
  /** Where focus goes that enters the list without any memory. None: to what stands before or after the cells. */
  entry(): number | undefined
  noteFocus(index: number): void
  /** The list's header and footer, which may hold targets of their own. */
  edges(): HTMLElement[]
}

/** A cell by the key of its item and by its position. */
export type Place = { key: string; index: number }

/** An element that had the focus, with the cells that it stood in, the outermost first. */
export type Memory = {
  target: Target
  cells: { list: Container; place: Place }[]
  around: readonly Container[]
  /** The arrow that led there. */
  direction: Direction | undefined
}

export type Scroller = {
  /** Brings an element inside it into view. `repeatGap`: the time between two repeats while a key is held. */
  reveal(element: HTMLElement, repeatGap: number | undefined): void
}

const nodes = new WeakMap<Element, Node>()

export const nodeOf = (element: Element): Node | undefined => nodes.get(element)

export function addNode(node: Node): void {
  nodes.set(node.element, node)
}

export function removeNode(node: Node): void {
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

/** Marks what takes no part in focus, keys and back: a covered page, a screen in the background. */
export const BACKGROUND = 'data-background'

export const isReachable = (element: Element): boolean => element.isConnected && !element.closest(`[${BACKGROUND}]`)

/** Marks every element that can hold the focus, for people, tests and the search for the nearest one. */
export const TARGET = 'data-focusable'
export const FOCUSED = 'data-focused'
