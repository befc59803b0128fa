// The narrow page of a collection or a podcast feed: one list, with everything above the rows in its header.
import { type ReactNode, useCallback, useRef } from 'react'
import { useNavigationClearance } from '../../../../base/app/layout/navigationClearance'
import { s } from '../../../../base/app/layout/sizes'
import { useContentBottomPadding } from '../../../../base/app/layout/useContentBottomPadding'
import { useScrollReporter } from '../../../../base/app/routes/useScrollReporter'
import { useScrollToTopRequest } from '../../../../base/app/routes/useScrollToTopRequest'
import { GradientOverlay } from '../../../../kit/components/gradients/GradientOverlay'
import { type CellInfo, ItemSizeEvaluator, type ListHandle } from '../../../../kit/focus/lists/ItemSizeEvaluator'
import { StyleSheet, View } from '../../../../kit/focus/primitives'
import { PAGE_BACKGROUND_COLOR } from '../../../../kit/styles/pageColors'
import { type EmptySentinel, isEmptySentinel, withEmptySentinel } from '../list/audioList'
import { ImageFadeZoom } from '../page/ImageFadeZoom'
import { AudioListEmpty } from '../search/AudioListEmpty'

type Props<Row> = {
  gradient: 'details-audio' | 'details-rss'
  backdrop: string | undefined
  header: ReactNode
  rows: readonly Row[]
  /** Shown in the message when a search has no results. */
  query: string
  /** The caller should memoize the function, because the rows re-render when it changes. */
  renderRow: (cell: CellInfo<Row>) => ReactNode
}

export function PhoneCollection<Row extends { _id: string }>(props: Props<Row>) {
  const { gradient, backdrop, header, rows, query, renderRow } = props
  const { top, left } = useNavigationClearance()
  const list = useRef<ListHandle>(null)
  useScrollToTopRequest(() => list.current?.scrollToOffset({ offset: 0, animated: true }), true)
  const renderItem = useCallback(
    (cell: CellInfo<Row | EmptySentinel>) => {
      if (!isEmptySentinel(cell.item)) return renderRow(cell as CellInfo<Row>)
      return (
        // Leaves room for the mini player and the menu, which may cover the lower part of the page.
        <View style={{ minHeight: s(300), paddingBottom: s(200) }}>
          <AudioListEmpty query={cell.item.__query} />
        </View>
      )
    },
    [renderRow],
  )
  return (
    <View
      testID="audiostandard_portra_view_container"
      style={{ flex: 1, minHeight: 0, marginLeft: left, backgroundColor: PAGE_BACKGROUND_COLOR }}
    >
      <ImageFadeZoom uri={backdrop} style={StyleSheet.absoluteFill} />
      <GradientOverlay type={gradient} />
      <ItemSizeEvaluator
        ListHeaderComponent={header}
        ref={list}
        data={withEmptySentinel(rows, query)}
        drawDistance={8 * s(63)}
        onScroll={useScrollReporter()}
        contentContainerStyle={{ paddingTop: top, paddingBottom: useContentBottomPadding() + s(10) }}
        renderItem={renderItem}
      />
    </View>
  )
}
