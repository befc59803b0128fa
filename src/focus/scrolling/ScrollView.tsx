// A view that scrolls, and keeps in view what has the focus inside it.
import { type Ref, useImperativeHandle, useLayoutEffect, useRef } from 'react'
import { isTV } from '../../app/device/platform'
import { useMemo } from '../../app/layout/layoutMemo'
import { isResizePending } from '../../app/layout/layoutSize'
import { getRealWidth, s } from '../../app/layout/sizes'
import { useContainer } from '../containers'
import { getLastDirection } from '../focus'
import { isUsingTouch } from '../moving/touch'
import type { Scroller } from '../nodes'
import { type CommonProps, type Style, View } from '../primitives'
import { revealIn } from './reveal'
import { type SmoothScrollView, smoothScrollTo } from './smoothScroll'
import { type Revealed, showsAtTop, stayInView } from './stayInView'
import './scrolling.css'

export type ScrollHandle = {
  element: HTMLElement | null
  /** `evenMs`: so long the picture takes to get there, at an even speed. */
  scrollToOffset(to: { offset: number; animated?: boolean; evenMs?: number }): void
}

type ScrollViewProps = Omit<CommonProps, 'onScroll'> & {
  ref?: Ref<ScrollHandle>
  horizontal?: boolean
  contentContainerStyle?: Style
  scrollEnabled?: boolean
  /** While a finger is in use, and the focus doesn't show, only that finger scrolls the view. */
  restsUnderFinger?: boolean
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
  const { onScroll, onContentSizeChange, className, restsUnderFinger, ...view } = rest
  const element = useRef<HTMLDivElement>(null)
  const content = useRef<HTMLDivElement>(null)
  const gliding = useRef<SmoothScrollView>(undefined)
  const revealed = useRef<Revealed>(undefined)
  const scroller = useRef<Scroller>({
    reveal(target, repeatGap) {
      const { current: view } = gliding
      if (!view || (restsUnderFinger && isUsingTouch())) return
      // Only the viewer scrolls a page away from its top: menus hide for that.
      if (!horizontal && !isGoingUpOrDown() && showsAtTop(view, target)) view.offset = 0
      else revealIn(view, target, repeatGap)
      revealed.current = { target, offset: view.offset }
    },
  })
  useContainer(element, {}, { scroller: scroller.current })
  useLayoutEffect(() => {
    if (!element.current || !content.current) return
    const view = { element: element.current, content: content.current, horizontal, offset: 0 }
    gliding.current = view
    if (horizontal) return
    const observer = new ResizeObserver(() => {
      if (revealed.current && !isUsingTouch()) revealed.current = stayInView(view, revealed.current)
    })
    observer.observe(view.content)
    return () => observer.disconnect()
  }, [horizontal])

  // What is drawn in another size shows the same part of it.
  const drawn = useMemo(() => ({ scale: s(1), width: getRealWidth() }), [])
  const left = useRef({ offset: 0, scale: drawn.scale })
  const side = horizontal ? 'scrollLeft' : 'scrollTop'
  useLayoutEffect(() => {
    const view = element.current
    if (!view || isTV()) return
    const { offset, scale } = left.current
    if (offset > 0 && scale !== drawn.scale) {
      view[side] = (offset * drawn.scale) / scale
      const { current } = revealed
      if (current && Math.abs(current.offset - offset) < 1) current.offset = view[side]
    }
    const follow = () => {
      // Another window cuts the offset before the content is drawn for it.
      const isOutdated = isResizePending() || drawn.scale !== s(1) || drawn.width !== getRealWidth()
      if (!isOutdated) left.current = { offset: view[side], scale: s(1) }
    }
    view.addEventListener('scroll', follow, { passive: true })
    return () => view.removeEventListener('scroll', follow)
  }, [drawn, side])

  useImperativeHandle(ref, () => ({
    element: element.current,
    scrollToOffset({ offset, animated, evenMs }) {
      if (animated && gliding.current) smoothScrollTo(gliding.current, offset, evenMs)
      else element.current?.scrollTo({ [horizontal ? 'left' : 'top']: offset })
    },
  }))

  return (
    <View
      {...view}
      ref={element}
      // Else the browser's own Tab stops at it.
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
