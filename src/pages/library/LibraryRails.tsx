// Renders the rails of the sections in one virtualised list.
import { useCallback, useRef } from 'react'
import { isTV } from '../../base/app/device/platform'
import { getFontSize } from '../../base/app/layout/fontSize'
import { s } from '../../base/app/layout/sizes'
import { useContentBottomPadding } from '../../base/app/layout/useContentBottomPadding'
import { useScrollReporter } from '../../base/app/routes/useScrollReporter'
import { useScrollToTopRequest } from '../../base/app/routes/useScrollToTopRequest'
import { Rail } from '../../elements/rails/Rail'
import { useFirstFocusToken } from '../../elements/rails/useFirstFocusToken'
import { Text } from '../../kit/components/texts/Text'
import { ErrorBoundary } from '../../kit/focus/ErrorBoundary'
import type { CellInfo } from '../../kit/focus/lists/ItemSizeEvaluator'
import { VerticalList, type VerticalListHandle } from '../../kit/focus/lists/VerticalList'
import { View } from '../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../kit/styles/pageColors'
import type { RailFocusOptions } from './focus'
import { sectionLabel } from './labels'
import type { LibraryRail } from './useLibraryRails'

type Props = {
  rails: readonly LibraryRail[]
  /** The sections' titles appear above these rails. */
  firstOfSections: readonly LibraryRail[]
  focusOptions: RailFocusOptions
  leftInset: number
  onDataChange: (id: string, hasContent: boolean) => void
}

/** Intended distance of the focused tile from the top of the list, in design units but at least as many pixels. */
const FOCUSED_ROW_OFFSET = 80

const idOf = ({ id }: LibraryRail) => id

export function LibraryRails({ rails, firstOfSections, focusOptions, leftInset, onDataChange }: Props) {
  const list = useRef<VerticalListHandle>(null)
  const onScroll = useScrollReporter(undefined, !isTV())
  useScrollToTopRequest(() => list.current?.animate(0), !isTV())
  const firstFocus = useFirstFocusToken()
  const renderItem = useCallback(
    ({ item: rail, index, isLast }: CellInfo<LibraryRail>) => {
      const focus = focusOptions[rail.id]
      const isFirst = firstOfSections.includes(rail)
      return (
        <>
          {isFirst && (
            <Text
              testID={`library_group_${rail.section}_title`}
              numberOfLines={1}
              style={{
                marginLeft: leftInset,
                color: ON_PAGE_COLOR,
                fontSize: getFontSize('text-2xl'),
                fontWeight: 'bold',
              }}
            >
              {sectionLabel(rail.section)}
            </Text>
          )}
          <ErrorBoundary level="element" resetKey={rail} onError={() => onDataChange(rail.id, false)}>
            <Rail
              styling={rail.styling}
              railType={rail.railType}
              railData={rail.styling.data as readonly object[] | undefined}
              railIndex={isFirst ? 0 : index + 1}
              isLast={isLast}
              componentType={rail.componentType}
              railFocusKey={focus?.focusKey}
              railNextFocusUp={focus?.nextFocusUp}
              railNextFocusDown={focus?.nextFocusDown}
              initialFocusToken={index === 0 ? firstFocus : undefined}
              onDataChange={hasContent => onDataChange(rail.id, hasContent)}
            />
          </ErrorBoundary>
        </>
      )
    },
    [focusOptions, firstOfSections, leftInset, firstFocus, onDataChange],
  )
  return (
    <View testID="library_scrollview_element" style={{ flex: 1, minHeight: 0 }}>
      <VerticalList
        refHandle={list}
        data={rails}
        keyExtractor={idOf}
        viewportOffset={Math.max(s(FOCUSED_ROW_OFFSET), FOCUSED_ROW_OFFSET)}
        contentContainerStyle={{ paddingBottom: useContentBottomPadding() }}
        onScroll={onScroll}
        renderItem={renderItem}
      />
    </View>
  )
}
