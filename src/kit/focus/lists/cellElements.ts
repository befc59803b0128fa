// The DOM elements of a list: the one that scrolls, and the rendered cells.
import { offsetInContent } from '../moving/elementOffsets'
import { FOCUSED_ATTRIBUTE } from '../nodes'
import type { SmoothScrollView } from '../scrolling/smoothScroll'

export class CellElements {
  view?: SmoothScrollView
  readonly byIndex = new Map<number, HTMLElement>()
  #indexes = new WeakMap<Element, number>()

  constructor(readonly horizontal: boolean) {}

  add(index: number, element: HTMLElement): () => void {
    this.byIndex.set(index, element)
    this.#indexes.set(element, index)
    return () => {
      if (this.byIndex.get(index) === element) this.byIndex.delete(index)
    }
  }

  /** The index of the cell that holds this element. */
  indexOf(element: Element): number | undefined {
    const { content } = this.view ?? {}
    for (let current: Element | null = element; current && current !== content; current = current.parentElement) {
      const index = this.#indexes.get(current)
      if (index !== undefined && this.byIndex.get(index) === current) return index
    }
    return undefined
  }

  hasFocus(index: number): boolean {
    return Boolean(this.byIndex.get(index)?.querySelector(`[${FOCUSED_ATTRIBUTE}]`))
  }

  /** The offset at which a cell begins in the list's content. */
  startOf(index: number): number | undefined {
    const cell = this.byIndex.get(index)
    return cell && this.view && offsetInContent(cell, this.view.content)[this.horizontal ? 'left' : 'top']
  }

  scrollOffset(): number {
    return this.view?.element[this.horizontal ? 'scrollLeft' : 'scrollTop'] ?? 0
  }

  /** Scrolls immediately, without an animation. */
  scrollTo(offset: number): void {
    if (!this.view) return
    this.view.element[this.horizontal ? 'scrollLeft' : 'scrollTop'] = offset
    this.view.offset = this.scrollOffset()
  }
}
