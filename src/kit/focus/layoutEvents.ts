// Notifies elements of changes of their size, through a single observer.
import type { Layout } from './primitives'

/**
 * Holds one listener per element, so observing an element again replaces its earlier listener.
 */
const listeners = new WeakMap<Element, (layout: Layout) => void>()
let observer: ResizeObserver | undefined

export function observeLayout(element: HTMLElement, listener: (layout: Layout) => void): () => void {
  // A ResizeObserver also reports an element with a size when observation starts, so the listener
  // learns the first layout, too.
  observer ??= new ResizeObserver(entries => {
    for (const entry of entries) listeners.get(entry.target)?.(layoutOf(entry.target as HTMLElement))
  })
  listeners.set(element, listener)
  observer.observe(element)
  return () => {
    listeners.delete(element)
    observer?.unobserve(element)
  }
}

/**
 * Offsets count from the offset parent and, like the sizes, ignore transforms.
 */
const layoutOf = (element: HTMLElement): Layout => ({
  x: element.offsetLeft,
  y: element.offsetTop,
  width: element.offsetWidth,
  height: element.offsetHeight,
})
