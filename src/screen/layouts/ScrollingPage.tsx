import { type ReactNode, useEffect } from 'react'
import { isTV } from '../../app/device/platform'
import { useNavigationClearance } from '../../app/layout/navigationClearance'
import { useContentBottomPadding } from '../../app/layout/useContentBottomPadding'
import { useScrollReporter } from '../../app/routes/useScrollReporter'
import { useScrollToTopRequest } from '../../app/routes/useScrollToTopRequest'
import { type ScrollEvent, ScrollView } from '../../focus/scrolling/ScrollView'
import { DEFAULT_VIEWPORT_OFFSET, ViewportOffsetScope } from '../../focus/scrolling/scrollHints'
import { useRestorableScrollView } from '../scrolling/useRestorableScrollView'

type Props = {
  type: string
  testID: string
  onScroll?: (event: ScrollEvent) => void
  /** The page jumps to its top, and can't be scrolled. */
  staysAtTop?: boolean
  /** On a television its rows tell the menus how far down the focus is, whatever stands above them. */
  reportsRows?: boolean
  children: ReactNode
}

/** A page that scrolls as a whole. Menus follow how far it is scrolled. */
export function ScrollingPage({ type, testID, onScroll: tellOwner, staysAtTop, reportsRows, children }: Props) {
  const { ref, onScroll, onContentSizeChange } = useRestorableScrollView(type)
  const reportScroll = useScrollReporter(
    event => {
      onScroll(event)
      tellOwner?.(event)
    },
    !(isTV() && reportsRows),
  )
  useEffect(() => {
    if (staysAtTop) ref.current?.scrollToOffset({ offset: 0 })
  }, [staysAtTop, ref])
  useScrollToTopRequest(() => ref.current?.scrollToOffset({ offset: 0, animated: true }), !isTV())
  // Below the menu, which may come back over what stands there.
  const parkOffset = useNavigationClearance().top + DEFAULT_VIEWPORT_OFFSET
  return (
    <ScrollView
      ref={ref}
      testID={testID}
      scrollEnabled={!staysAtTop}
      restsUnderFinger
      onScroll={reportScroll}
      onContentSizeChange={onContentSizeChange}
      style={{ width: '100%', height: '100%' }}
      contentContainerStyle={{ minHeight: '100%', paddingBottom: useContentBottomPadding() }}
    >
      <ViewportOffsetScope viewportOffset={parkOffset}>{children}</ViewportOffsetScope>
    </ScrollView>
  )
}
