// A view that scrolls to keep the focused element inside it visible.
import { type Ref, useImperativeHandle, useLayoutEffect, useRef } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { useMemo } from '../../../base/app/layout/layoutMemo'
import { isResizePending } from '../../../base/app/layout/layoutSize'
import { getRealWidth, s } from '../../../base/app/layout/sizes'
import { useContainer } from '../containers'
import { getLastDirection } from '../focus'
import { isUsingTouch } from '../moving/touch'
import type { Scroller } from '../nodes'
import { type ElementProps, type Style, View } from '../primitives'
import { scrollIntoViewOf } from './reveal'
import { type SmoothScrollView, smoothScrollTo } from './smoothScroll'
import { isVisibleAtTop, type RevealedElement, stayInView } from './stayInView'
import './scrolling.css'

export type ScrollHandle = {
  element: HTMLElement | null
  /** `evenMs`: the duration of a scroll animation at constant speed. */
  scrollToOffset(to: { offset: number; animated?: boolean; evenMs?: number }): void
}

type ScrollViewProps = Omit<ElementProps, 'onScroll'> & {
  ref?: Ref<ScrollHandle>
  horizontal?: boolean
  contentContainerStyle?: Style
  scrollEnabled?: boolean
  /** While the viewer uses touch, and the focus is invisible, a new focus doesn't scroll the view. */
  ignoresFocusOnTouch?: boolean
  onScroll?: (event: ScrollEvent) => void
  onContentSizeChange?: (width: number, height: number) => void
}

export type ScrollEvent = { nativeEvent: { contentOffset: { x: number; y: number } } }

export const scrollEventOf = (element: HTMLElement): ScrollEvent => ({
  nativeEvent: { contentOffset: { x: element.scrollLeft, y: element.scrollTop } },
})

const isGoingUpOrDown = () => ['up', 'down'].includes(getLastDirection() ?? '')

export function ScrollView(props: ScrollViewProps) {
  const { ref, horizontal = false, contentContainerStyle, scrollEnabled, children, ...rest } = props
  const { onScroll, onContentSizeChange, className, ignoresFocusOnTouch, ...view } = rest
  const element = useRef<HTMLDivElement>(null)
  const content = useRef<HTMLDivElement>(null)
  const smoothView = useRef<SmoothScrollView>(undefined)
  const revealed = useRef<RevealedElement>(undefined)
  const scroller = useRef<Scroller>({
    reveal(target, repeatGap) {
      const { current: view } = smoothView
      if (!view || (ignoresFocusOnTouch && isUsingTouch())) return
      // Unless the viewer goes up or down, a view at its top doesn't scroll to an element that is visible there,
      // because that may hide the menus.
      if (!horizontal && !isGoingUpOrDown() && isVisibleAtTop(view, target)) view.offset = 0
      else scrollIntoViewOf(view, target, repeatGap)
      revealed.current = { target, offset: view.offset }
    },
  })
  useContainer(element, {}, { scroller: scroller.current })
  useLayoutEffect(() => {
    if (!element.current || !content.current) return
    const view = { element: element.current, content: content.current, horizontal, offset: 0 }
    smoothView.current = view
    if (horizontal) return
    const observer = new ResizeObserver(() => {
      if (revealed.current && !isUsingTouch()) revealed.current = stayInView(view, revealed.current)
    })
    observer.observe(view.content)
    return () => observer.disconnect()
  }, [horizontal])

  // After a change of the layout scale, the view scrolls to the same part of its content.
  const layout = useMemo(() => ({ scale: s(1), width: getRealWidth() }), [])
  const lastScroll = useRef({ offset: 0, scale: layout.scale })
  const side = horizontal ? 'scrollLeft' : 'scrollTop'
  useLayoutEffect(() => {
    const view = element.current
    if (!view || isTV()) return
    const { offset, scale } = lastScroll.current
    if (offset > 0 && scale !== layout.scale) {
      view[side] = (offset * layout.scale) / scale
      const { current } = revealed
      if (current && Math.abs(current.offset - offset) < 1) current.offset = view[side]
    }
    const noteScroll = () => {
      // After a change of the window's size, the offset isn't noted until the content is rendered for the new size,
      // because the browser may limit it before.
      const isOutdated = isResizePending() || layout.scale !== s(1) || layout.width !== getRealWidth()
      if (!isOutdated) lastScroll.current = { offset: view[side], scale: s(1) }
    }
    view.addEventListener('scroll', noteScroll, { passive: true })
    return () => view.removeEventListener('scroll', noteScroll)
  }, [layout, side])

  useImperativeHandle(ref, () => ({
    element: element.current,
    scrollToOffset({ offset, animated, evenMs }) {
      if (animated && smoothView.current) smoothScrollTo(smoothView.current, offset, evenMs)
      else element.current?.scrollTo({ [horizontal ? 'left' : 'top']: offset })
    },
  }))

  return (
    <View
      {...view}
      ref={element}
      // In Firefox, and in Chromium since version 130, Tab can stop at a view that scrolls, unless its `tabIndex` is
      // -1.
      tabIndex={-1}
      className={`${horizontal ? 'scrolls-x' : 'scrolls-y'}${scrollEnabled === false ? ' scrolls-not' : ''} ${className ?? ''}`}
      onScroll={onScroll && (event => onScroll(scrollEventOf(event.currentTarget)))}
    >
      <View
        ref={content}
        style={[{ flexDirection: horizontal ? 'row' : 'column' }, contentContainerStyle]}
        onLayout={
          onContentSizeChange && (({ nativeEvent: { layout } }) => onContentSizeChange(layout.width, layout.height))
        }
      >
        {children}
      </View>
    </View>
  )
}
