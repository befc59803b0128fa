// A section of the page that remembers its last focused element, and can have its own rules for the arrow keys.
import { useImperativeHandle, useRef } from 'react'
import { type ContainerProps, useContainer, viewPropsOf } from './containers'
import { View, type ViewProps } from './primitives'

type FocusGroupProps = ContainerProps & ViewProps

export function FocusGroup({ ref, ...props }: FocusGroupProps) {
  const element = useRef<HTMLDivElement>(null)
  useImperativeHandle(ref, () => element.current as HTMLDivElement)
  useContainer(element, props)
  return <View {...viewPropsOf(props)} ref={element} />
}
