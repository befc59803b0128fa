import type { ReactNode } from 'react'
import { isTV } from '../app/device/platform'
import { ScrollView } from '../focus/ScrollView'
import { DEFAULT_VIEWPORT_OFFSET, ViewportOffsetScope } from '../focus/scrollHints'
import { useContentBottomPadding } from './useContentBottomPadding'
import { useRestorableScrollView } from './useRestorableScrollView'
import { useScrollReporter } from './useScrollReporter'
import { useScrollToTopRequest } from './useScrollToTopRequest'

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
