import { useCallback, useEffect, useEffectEvent, useState } from 'react'
import type { FocusToken } from '../../components/Pressable'
import { ErrorBoundary } from '../../focus/ErrorBoundary'
import { nodeByFocusKey } from '../../focus/focusKeys'
import { ViewportOffsetScope } from '../../focus/scrolling/scrollHints'
import { LazyRow } from '../../rails/frame/LazyRow'
import { rowFocusKey, rowFocusOptions } from '../../rails/rowFocus'
import type { ElementStyling } from '../../schemas/descriptor/elements'
import type { ScreenRow } from '../screenRows'

type Props = {
  row: ScreenRow
  index: number
  isLast: boolean
  hasHero: boolean
  contentId: string
  firstFocus: FocusToken | undefined
  /** Whether it holds something decides which row is the page's first. */
  mayBeFirst: boolean
  /** Where the focused tile stands in the window, unless the element knows better. */
  parkOffset: number
  onFailure: () => void
  onContent: (hasContent: boolean) => void
  onFocus: (item: unknown, styling: ElementStyling) => void
  onWrapperFocus: (railIndex: number, event?: unknown, hasNoItems?: boolean) => void
}

export function RailRow(props: Props) {
  const { row, index, onFailure } = props
  // A rail further down is drawn while the viewer is at the top: its missing code must not take the page from them.
  const place = row.isRail && index > 0 ? 'overlay' : 'element'
  return (
    <ErrorBoundary place={place} resetKey={row.styling} onError={onFailure}>
      <LazyRow focusKey={rowFocusKey(index)}>
        <DrawnRow {...props} />
      </LazyRow>
    </ErrorBoundary>
  )
}

function DrawnRow(props: Props) {
  const { row, index, isLast, hasHero, contentId, firstFocus, mayBeFirst, parkOffset } = props
  const { onContent, onFocus, onWrapperFocus } = props
  const { component: Element, extraProps, railType, isMultirail } = row.drawn
  const { styling } = row
  const onFocusRail = useCallback(
    (event: unknown, isEmpty: boolean) => onWrapperFocus(index, event, isEmpty),
    [onWrapperFocus, index],
  )
  const [hasContent, setHasContent] = useState<boolean>()
  // Some rails find out only now that they are empty, such as the favourites of a viewer who has none yet.
  const tell = useEffectEvent(() => onContent(hasContent || nodeByFocusKey(rowFocusKey(index)) !== undefined))
  const isAsked = row.isRail && mayBeFirst
  // biome-ignore lint/correctness/useExhaustiveDependencies: it tells that the rail may have gone
  useEffect(() => {
    if (isAsked) tell()
  }, [isAsked, hasContent])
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
  return <ViewportOffsetScope viewportOffset={parkOffset}>{element}</ViewportOffsetScope>
}
