// A container of the focus, such as a page or the content of a dialog.
import { useImperativeHandle, useLayoutEffect, useRef, useState } from 'react'
import { type ContainerProps, useContainer, viewPropsOf } from './containers'
import { focusNewScreen, getFocusMemory, restoreScreenFocus, scheduleFocusUpdate } from './focus'
import { BACKGROUND, type Container, isCovered } from './nodes'
import { View, type ViewProps } from './primitives'

type ScreenFocusOptions = Omit<ContainerProps, 'onFocus' | 'onBlur'> & {
  group?: string
  screenState?: 'background' | 'foreground'
  /** If false, the `group` is ignored. */
  selfScreenStateSwitchEnabled?: boolean
  /** By default, this `Screen` requests the focus when it appears. */
  searchForFocusOnScreenMount?: boolean
  /** If this `Screen` has the focus when it unmounts, the focus returns to where it was before. */
  restoreFocusOnUnmount?: boolean
}

export type ScreenProps = ViewProps & Pick<ContainerProps, 'onFocus' | 'onBlur'> & { focusOptions?: ScreenFocusOptions }

type Member = { container: Container; state: ScreenFocusOptions['screenState']; group?: string }
const members: Member[] = []

// In a group, a `Screen` can put those before it in `members` into the background, but not one that contains it.
function updateBackgroundScreens(): void {
  for (const [index, { container, state, group }] of members.entries()) {
    const isBehind = members.some(
      (other, otherIndex) =>
        otherIndex > index &&
        group !== undefined &&
        other.group === group &&
        other.state !== 'background' &&
        !isCovered(other.container.element) &&
        !container.element.contains(other.container.element),
    )
    if (state === 'background' || isBehind) container.element.setAttribute(BACKGROUND, 'screen')
    else if (container.element.getAttribute(BACKGROUND) === 'screen') {
      container.element.removeAttribute(BACKGROUND)
      restoreScreenFocus(container)
    }
  }
  scheduleFocusUpdate()
}

export function Screen({ focusOptions = {}, ref, ...props }: ScreenProps) {
  const element = useRef<HTMLDivElement>(null)
  useImperativeHandle(ref, () => element.current as HTMLDivElement)
  // The element that has the focus before this `Screen` appears. Read in the first render, because elements inside
  // request the focus before the effects of this component run.
  const [restoreTo] = useState(() => (focusOptions.restoreFocusOnUnmount ? getFocusMemory() : undefined))
  const container = useContainer(
    element,
    { ...focusOptions, onFocus: props.onFocus, onBlur: props.onBlur },
    { restoreTo },
  )
  const { screenState, searchForFocusOnScreenMount } = focusOptions
  const group = focusOptions.selfScreenStateSwitchEnabled === false ? undefined : focusOptions.group

  useLayoutEffect(() => {
    const member: Member = { container, state: screenState, group }
    members.push(member)
    updateBackgroundScreens()
    return () => {
      members.splice(members.indexOf(member), 1)
      if (container.element.getAttribute(BACKGROUND) === 'screen') container.element.removeAttribute(BACKGROUND)
      updateBackgroundScreens()
    }
  }, [container, screenState, group])

  useLayoutEffect(() => {
    if (searchForFocusOnScreenMount !== false) focusNewScreen(container)
  }, [container, searchForFocusOnScreenMount])

  return <View {...viewPropsOf(props)} ref={element} />
}
