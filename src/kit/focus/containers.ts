// Makes an element a container of the focus system, such as a `FocusGroup`, a list, a page or a dialog.
import { type RefObject, useLayoutEffect, useRef } from 'react'
import { addContainer, removeContainer } from './focus'
import type { ByDirection, Container, Direction, FocusKeys } from './nodes'

export type NextFocusProps = {
  nextFocusUp?: FocusKeys
  nextFocusDown?: FocusKeys
  nextFocusLeft?: FocusKeys
  nextFocusRight?: FocusKeys
}

export type ContainerProps = NextFocusProps & {
  focusKey?: string
  destinations?: readonly string[]
  /**
   * The focus keys of the elements inside that get the focus when the focused one disappears, in order of priority. By
   * default, the closest element gets it.
   */
  replacements?: readonly string[]
  trapFocusUp?: boolean
  trapFocusDown?: boolean
  trapFocusLeft?: boolean
  trapFocusRight?: boolean
  onFocus?: () => void
  onBlur?: (direction: Direction | undefined) => void
}

export const nextFocusByDirection = (props: NextFocusProps): ByDirection<FocusKeys> => ({
  up: props.nextFocusUp,
  down: props.nextFocusDown,
  left: props.nextFocusLeft,
  right: props.nextFocusRight,
})

/** The props for the DOM element, without those for the focus system. */
export function viewPropsOf<T extends ContainerProps>(props: T) {
  const { focusKey, destinations, replacements, onFocus, onBlur, ...others } = props
  const { nextFocusUp, nextFocusDown, nextFocusLeft, nextFocusRight, ...rest } = others
  const { trapFocusUp, trapFocusDown, trapFocusLeft, trapFocusRight, ...view } = rest
  return view
}

export function useContainer(
  element: RefObject<HTMLElement | null>,
  props: ContainerProps,
  more?: Pick<Container, 'cells' | 'scroller' | 'forgetsFocus' | 'restoreTo' | 'layer'>,
): Container {
  const containerRef = useRef<Container>(undefined)
  // `element` is missing at first: a layout effect sets it.
  containerRef.current ??= { kind: 'container', next: {}, traps: {}, ...more } as unknown as Container
  const container = containerRef.current
  useLayoutEffect(() => {
    container.next = nextFocusByDirection(props)
    container.traps = {
      up: props.trapFocusUp,
      down: props.trapFocusDown,
      left: props.trapFocusLeft,
      right: props.trapFocusRight,
    }
    container.destinations = props.destinations
    container.replacements = props.replacements
    container.onFocus = props.onFocus
    container.onBlur = props.onBlur
    container.forgetsFocus = more?.forgetsFocus
  })
  useLayoutEffect(() => {
    if (!element.current) return
    container.element = element.current
    container.focusKey = props.focusKey
    addContainer(container)
    return () => removeContainer(container)
  }, [container, element, props.focusKey])
  return container
}
