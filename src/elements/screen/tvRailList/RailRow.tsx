import { useCallback, useEffect, useEffectEvent, useState } from 'react'
import type { ElementStyling } from '../../../base/schemas/descriptor/elements'
import type { FirstFocusToken } from '../../../kit/components/Pressable'
import { ErrorBoundary } from '../../../kit/focus/ErrorBoundary'
import { nodeByFocusKey } from '../../../kit/focus/focusKeys'
import { ViewportOffsetScope } from '../../../kit/focus/scrolling/scrollHints'
import { LazyRow } from '../../rails/frame/LazyRow'
import { rowFocusKey, rowFocusOptions } from '../../rails/rowFocus'
import type { ScreenRow } from '../rows'

type Props = {
  row: ScreenRow
  index: number
  isLast: boolean
  hasHero: boolean
  contentId: string
  firstFocus: FirstFocusToken | undefined
  /** The row can become the page's first one, depending on whether it has content. */
  mayBeFirst: boolean
  /** Intended distance of the focused tile from the top of the window, unless the element sets its own. */
  viewportOffset: number
  onFailure: () => void
  onContent: (hasContent: boolean) => void
  onFocus: (item: unknown, styling: ElementStyling) => void
  onWrapperFocus: (railIndex: number, event?: unknown, hasNoItems?: boolean) => void
}

export function RailRow(props: Props) {
  const { row, index, onFailure } = props
  // At the level "element", an error in loading code is passed on to the page. For a rail further down, the page must
  // stay.
  const errorLevel = row.isRail && index > 0 ? 'overlay' : 'element'
  return (
    <ErrorBoundary level={errorLevel} resetKey={row.styling} onError={onFailure}>
      <LazyRow focusKey={rowFocusKey(index)}>
        <RowContent {...props} />
      </LazyRow>
    </ErrorBoundary>
  )
}

function RowContent(props: Props) {
  const { row, index, isLast, hasHero, contentId, firstFocus, mayBeFirst, viewportOffset } = props
  const { onContent, onFocus, onWrapperFocus } = props
  const { component: Element, extraProps, railType, isMultirail } = row.resolved
  const { styling } = row
  const onFocusRail = useCallback(
    (event: unknown, isEmpty: boolean) => onWrapperFocus(index, event, isEmpty),
    [onWrapperFocus, index],
  )
  const [hasContent, setHasContent] = useState<boolean>()
  // Also looks for an element with the row's focus key, because not all rails call `onDataChange`.
  const reportContent = useEffectEvent(() => onContent(hasContent || nodeByFocusKey(rowFocusKey(index)) !== undefined))
  const mustReport = row.isRail && mayBeFirst
  // biome-ignore lint/correctness/useExhaustiveDependencies: a change of `hasContent` may mean that the rail has disappeared
  useEffect(() => {
    if (mustReport) reportContent()
  }, [mustReport, hasContent])
  const element = isMultirail ? (
    <Element styling={styling} contentId={contentId} onFocus={onFocus} {...extraProps} />
  ) : (
    <Element
      nestedList
      styling={styling}
      railIndex={index}
      isLast={isLast}
      contentId={contentId}
      railData={styling.data}
      {...rowFocusOptions(index, isLast, hasHero)}
      initialFocusToken={firstFocus}
      onFocus={onFocus}
      onWrapperFocus={onWrapperFocus}
      onDataChange={setHasContent}
      {...extraProps}
      {...(railType && { railType, onFocusRail })}
    />
  )
  return <ViewportOffsetScope viewportOffset={viewportOffset}>{element}</ViewportOffsetScope>
}
