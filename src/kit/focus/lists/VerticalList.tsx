/*
 * Wraps the virtualised list for vertical use, filling its parent by default and never leading the
 * focus back to the last cell. Props pass straight through to the inner list. The handle forwards
 * each call to the inner list's handle and does nothing while that is unmounted.
 */
import { type Ref, useImperativeHandle, useRef } from 'react'
import { ItemSizeEvaluator, type ListHandle, type ListProps } from './ItemSizeEvaluator'

export type VerticalListHandle = Omit<ListHandle, 'getMetrics'> & { animate(y: number): void }

type VerticalListProps<T> = Omit<ListProps<T>, 'ref' | 'horizontal' | 'type' | 'numColumns'> & {
  refHandle?: Ref<VerticalListHandle>
}

export function VerticalList<T>({ refHandle, ...props }: VerticalListProps<T>) {
  const list = useRef<ListHandle>(null)
  useImperativeHandle(refHandle, () => ({
    // A getter, so that callers get the current element on each access.
    get element() {
      return list.current?.element ?? null
    },
    scrollToOffset: to => list.current?.scrollToOffset(to),
    scrollToIndex: to => list.current?.scrollToIndex(to),
    animate: y => list.current?.scrollToOffset({ offset: y, animated: true }),
  }))
  return (
    <ItemSizeEvaluator
      {...props}
      ref={list}
      disableFocusGroup
      style={[{ width: '100%', height: '100%' }, props.style]}
    />
  )
}
