import type { ReactNode } from 'react'
import { isTV } from '../../app/device/platform'
import { ScrollView } from '../../focus/scrolling/ScrollView'
import { DEFAULT_VIEWPORT_OFFSET, ViewportOffsetScope } from '../../focus/scrolling/scrollHints'
import { useRestorableScrollView } from '../scrolling/useRestorableScrollView'
import { useScrollReporter } from '../scrolling/useScrollReporter'
import { useScrollToTopRequest } from '../scrolling/useScrollToTopRequest'
import { useContentBottomPadding } from './useContentBottomPadding'

/** A page that scrolls as a whole. Menus follow how far it is scrolled; on a television they follow the focus. */
export function ScrollingPage({ type, testID, children }: { type: string; testID: string; children: ReactNode }) {
  const { ref, onScroll, onContentSizeChange } = useRestorableScrollView(type)
  const followsScroll = !isTV()
  const reportScroll = useScrollReporter(onScroll, followsScroll)
  useScrollToTopRequest(() => ref.current?.scrollToOffset({ offset: 0, animated: true }), followsScroll)
  return (
    <ScrollView
      ref={ref}
      testID={testID}
      onScroll={reportScroll}
      onContentSizeChange={onContentSizeChange}
      style={{ width: '100%', height: '100%' }}
      contentContainerStyle={{ minHeight: '100%', paddingBottom: useContentBottomPadding() }}
    >
      <ViewportOffsetScope viewportOffset={DEFAULT_VIEWPORT_OFFSET}>{children}</ViewportOffsetScope>
    </ScrollView>
  )
}
