import { type ReactNode, useEffect } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { useContentBottomPadding } from '../../../base/app/layout/useContentBottomPadding'
import { useScrollReporter } from '../../../base/app/routes/useScrollReporter'
import { useScrollToTopRequest } from '../../../base/app/routes/useScrollToTopRequest'
import { type ScrollEvent, ScrollView } from '../../../kit/focus/scrolling/ScrollView'
import { DEFAULT_VIEWPORT_OFFSET, ViewportOffsetScope } from '../../../kit/focus/scrolling/scrollHints'
import { useRestorableScrollView } from '../scrolling/useRestorableScrollView'

type Props = {
  type: string
  testID: string
  onScroll?: (event: ScrollEvent) => void
  /** Scrolls the page to its top, and disables scrolling. */
  staysAtTop?: boolean
  /** On a television, the focused row is reported to the menus instead of the scroll position. */
  reportsRows?: boolean
  children: ReactNode
}

/** A page that scrolls as a whole. */
export function ScrollingPage({ type, testID, onScroll: notifyOwner, staysAtTop, reportsRows, children }: Props) {
  const { ref, onScroll, onContentSizeChange } = useRestorableScrollView(type)
  const reportScroll = useScrollReporter(
    event => {
      onScroll(event)
      notifyOwner?.(event)
    },
    !(isTV() && reportsRows),
  )
  useEffect(() => {
    if (staysAtTop) ref.current?.scrollToOffset({ offset: 0 })
  }, [staysAtTop, ref])
  useScrollToTopRequest(() => ref.current?.scrollToOffset({ offset: 0, animated: true }), !isTV())
  // Focused elements stay below a menu at the top, which may reappear over the page.
  const viewportOffset = useNavigationClearance().top + DEFAULT_VIEWPORT_OFFSET
  return (
    <ScrollView
      ref={ref}
      testID={testID}
      scrollEnabled={!staysAtTop}
      ignoresFocusOnTouch
      onScroll={reportScroll}
      onContentSizeChange={onContentSizeChange}
      style={{ width: '100%', height: '100%' }}
      contentContainerStyle={{ minHeight: '100%', paddingBottom: useContentBottomPadding() }}
    >
      <ViewportOffsetScope viewportOffset={viewportOffset}>{children}</ViewportOffsetScope>
    </ScrollView>
  )
}
