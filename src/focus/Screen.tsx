// A page, or a dialog's content, as a whole: of several screens of one group only the newest takes part in focus.
import { useImperativeHandle, useLayoutEffect, useRef, useState } from 'react'
import { type ContainerProps, useContainer, viewPropsOf } from './containers'
import { focusNewScreen, getFocusMemory, restoreScreenFocus, scheduleFocusUpdate } from './focus'
import { BACKGROUND, type Container, isCovered } from './nodes'
import { View, type ViewProps } from './primitives'

type ScreenFocusOptions = Omit<ContainerProps, 'onFocus' | 'onBlur'> & {
  group?: string
  screenState?: 'background' | 'foreground'
  /** Off: only `screenState` says whether the screen takes part. */
  selfScreenStateSwitchEnabled?: boolean
  /** The screen takes the focus when it appears, unless something in it has asked for it already. */
  searchForFocusOnScreenMount?: boolean
  /** Focus goes back to where it was when the screen leaves. */
  restoreFocusOnUnmount?: boolean
}

export type ScreenProps = ViewProps & Pick<ContainerProps, 'onFocus' | 'onBlur'> & { focusOptions?: ScreenFocusOptions }

type Member = { container: Container; state: ScreenFocusOptions['screenState']; group?: string }
const members: Member[] = []

// Screens of one group that stand beside each other take turns; one inside another doesn't send it away.
function arrange(): void {
  for (const [at, { container, state, group }] of members.entries()) {
    const isBehind = members.some(
      (other, otherAt) =>
        otherAt > at &&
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
  // Taken while drawing: what is inside asks for the focus before the screen itself is told of anything.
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
    arrange()
    return () => {
      members.splice(members.indexOf(member), 1)
      if (container.element.getAttribute(BACKGROUND) === 'screen') container.element.removeAttribute(BACKGROUND)
      arrange()
    }
  }, [container, screenState, group])

  useLayoutEffect(() => {
    if (searchForFocusOnScreenMount !== false) focusNewScreen(container)
  }, [container, searchForFocusOnScreenMount])

  return <View {...viewPropsOf(props)} ref={element} />
}
