// A virtualised list. It renders the cells near the viewport, and the one that has the focus.
import { type ReactNode, type Ref, useContext, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react'
import { isBrowser, isTV } from '../../../base/app/device/platform'
import { memo, useLayoutVersion } from '../../../base/app/layout/layoutMemo'
import { getTranslation } from '../../../base/app/texts/texts'
import { type ContainerProps, useContainer } from '../containers'
import { runAfterPendingTasks } from '../frame'
import { type ElementProps, type Style, View } from '../primitives'
import { type ScrollEvent, scrollEventOf } from '../scrolling/ScrollView'
import { shallowEqual } from '../shallowEqual'
import { ListModel } from './listModel'
import { RowMemoryContext } from './rowMemory'
import { RowVisibilityContext } from './rowVisibility'
import '../scrolling/scrolling.css'

export type CellInfo<T> = {
  item: T
  index: number
  isLast: boolean
}

/** The current measures of a horizontal list. */
export type ListMetrics = {
  itemWidth: number
  itemSeperatorSize: number
  scrollOffset: number
  viewportWidth: number
  /** The largest possible scroll offset. */
  scrollableWidth: number
  totalItemCount: number
}

export type ListHandle = {
  getMetrics(): ListMetrics | undefined
  scrollToOffset(to: { offset: number; animated?: boolean }): void
  scrollToIndex(to: { index: number; animated?: boolean }): void
  element: HTMLElement | null
}

export type ListProps<T> = ContainerProps &
  Pick<ElementProps, 'testID' | 'dataSet' | 'aria-label'> & {
    ref?: Ref<ListHandle>
    data: readonly T[]
    /** The caller should memoize the function, because the rendered cells re-render when it changes. */
    renderItem: (cell: CellInfo<T>) => ReactNode
    /** The key by which an item is recognised in new `data`. Default: see `uniqueKeys`. */
    keyExtractor?: (item: T, index: number) => string | undefined
    horizontal?: boolean
    type?: 'row' | 'grid'
    numColumns?: number
    /** Length of a cell along the list, if it is known; in a grid, the height of a row. */
    itemSize?: number
    estimatedItemSize?: number
    /** Length of the viewport until it is measured, for a list that is smaller than the window. */
    estimatedViewportSize?: number
    /** Height of a rail's cells, if it is known. */
    itemHeight?: number
    itemSeperatorSize?: number
    style?: Style
    contentContainerStyle?: Style
    /**
     * Distance from the leading edge at which a focused element is placed, if the list can scroll that far and no
     * `ScrollTarget` applies.
     */
    viewportOffset?: number | (() => number | undefined)
    initialFocusIndex?: number
    initialScrollIndex?: number
    /** Asks for cells to be rendered this far beyond the viewport. */
    drawDistance?: number
    /** If true, the list doesn't lead the focus back to the cell that last had it. */
    disableFocusGroup?: boolean
    scrollEnabled?: boolean
    /** Turns on horizontal scroll snapping, unless `--snaps` is `none`. */
    snaps?: boolean
    ListHeaderComponent?: ReactNode
    ListFooterComponent?: ReactNode
    onScroll?: (event: ScrollEvent) => void
    onContentSizeChange?: (width: number, height: number) => void
  }

function List<T>(props: ListProps<T>) {
  const { ref, data, renderItem, horizontal = false, style, contentContainerStyle, onScroll } = props
  const element = useRef<HTMLDivElement>(null)
  const content = useRef<HTMLDivElement>(null)
  const rowMemory = useContext(RowMemoryContext)
  const layoutVersion = useLayoutVersion()
  const [model] = useState(() => new ListModel<T>(horizontal, rowMemory, layoutVersion))
  const [range, setRange] = useState(() => model.start(props))
  model.setProps(props, layoutVersion)

  useContainer(element, props, { cells: model, scroller: model, forgetsFocus: props.disableFocusGroup })
  useLayoutEffect(() => {
    if (element.current && content.current) return model.attach(element.current, content.current, setRange)
  }, [model])
  useLayoutEffect(() => model.afterRender(range))
  useImperativeHandle(ref, () => ({
    element: element.current,
    getMetrics: () => model.metrics(),
    scrollToOffset: ({ offset, animated }) => model.scrollTo(offset, animated),
    scrollToIndex: ({ index, animated }) => model.scrollTo(model.sizes.offsetOf(index), animated),
  }))

  const cell = (index: number) => (
    <Cell
      key={model.keys[index]}
      model={model as ListModel<unknown>}
      item={data[index]}
      index={index}
      isLast={index === data.length - 1}
      renderItem={renderItem as (cell: CellInfo<unknown>) => ReactNode}
    />
  )
  const { sizes } = model
  const { columns, rowCount } = sizes
  const gap = props.itemSeperatorSize ?? 0
  const spacer = (size: number, key: string) =>
    size > 0 && <div key={key} className="list-spacer" style={horizontal ? { width: size } : { height: size }} />

  const rows: ReactNode[] = []
  let end = 0
  for (const row of model.rowsToRender(range)) {
    rows.push(spacer(sizes.extent(end, row), `before-${row}`))
    end = row + 1
    if (columns === 1) rows.push(cell(row))
    else {
      const cells = Array.from({ length: columns }, (_, column) => row * columns + column)
      rows.push(
        <div
          key={`row-${row}`}
          className="list-row"
          data-row={row}
          style={{ gap, marginBottom: end < rowCount ? gap : 0 }}
        >
          {cells.map(index => (index < data.length ? cell(index) : <div key={index} className="list-cell" />))}
        </div>,
      )
    }
  }

  return (
    <View
      {...(horizontal && !isTV() && accessibilityProps(props['aria-label']))}
      testID={props.testID}
      dataSet={props.snaps ? { ...props.dataSet, snaps: '' } : props.dataSet}
      ref={element}
      tabIndex={-1}
      className={`${horizontal ? 'scrolls-x' : 'scrolls-y'}${props.scrollEnabled === false ? ' scrolls-not' : ''}`}
      style={style}
      onScroll={({ currentTarget }) =>
        runAfterPendingTasks(() => {
          if (!currentTarget.isConnected) return
          model.onScroll()
          onScroll?.(scrollEventOf(currentTarget))
        })
      }
    >
      <View
        ref={content}
        className={horizontal ? 'list-cells list-cells-x' : 'list-cells list-cells-y'}
        style={[contentContainerStyle, { '--gap': `${gap}px`, '--focus-padding': `${sizes.focusPadding}px` } as Style]}
        onLayout={
          props.onContentSizeChange &&
          (({ nativeEvent: { layout } }) => props.onContentSizeChange?.(layout.width, layout.height))
        }
      >
        {props.ListHeaderComponent && (
          <div className="view" data-edge="start">
            {props.ListHeaderComponent}
          </div>
        )}
        {rows}
        {spacer(sizes.extent(end, rowCount), 'after')}
        {props.ListFooterComponent && (
          <div className="view" data-edge="end">
            {props.ListFooterComponent}
          </div>
        )}
      </View>
    </View>
  )
}

/** In a browser, tells screen reader users that arrow keys lead to more tiles of the row. */
const accessibilityProps = (name?: string) => ({
  role: 'group',
  'aria-label': name,
  'aria-description': isBrowser() ? getTranslation('row_by_arrows') : undefined,
})

type CellProps = {
  model: ListModel<unknown>
  item: unknown
  index: number
  isLast: boolean
  renderItem: (cell: CellInfo<unknown>) => ReactNode
}

const Cell = memo(function Cell({ model, item, index, isLast, renderItem }: CellProps) {
  const element = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => (element.current ? model.addCell(index, element.current) : undefined), [model, index])
  const rowMemory = model.rowMemoryOf(index)
  const visibility = model.renderWindow.visibilityOf(index)
  const content = renderItem({ item, index, isLast })
  const remembered = rowMemory ? <RowMemoryContext value={rowMemory}>{content}</RowMemoryContext> : content
  return (
    <div ref={element} className={isLast ? 'list-cell' : 'list-cell list-cell-apart'}>
      {visibility ? <RowVisibilityContext value={visibility}>{remembered}</RowVisibilityContext> : remembered}
    </div>
  )
})

const NEIGHBOURS = ['nextFocusUp', 'nextFocusDown', 'nextFocusLeft', 'nextFocusRight'] as const

// A change of any other prop doesn't re-render the list.
function isSameList(before: ListProps<unknown>, after: ListProps<unknown>): boolean {
  return (
    before.data === after.data &&
    before.renderItem === after.renderItem &&
    before.ListHeaderComponent === after.ListHeaderComponent &&
    before.ListFooterComponent === after.ListFooterComponent &&
    before.scrollEnabled === after.scrollEnabled &&
    before.initialScrollIndex === after.initialScrollIndex &&
    before.initialFocusIndex === after.initialFocusIndex &&
    before.drawDistance === after.drawDistance &&
    before.itemSize === after.itemSize &&
    before.numColumns === after.numColumns &&
    before.focusKey === after.focusKey &&
    before['aria-label'] === after['aria-label'] &&
    NEIGHBOURS.every(name => String(before[name]) === String(after[name])) &&
    shallowEqual(before.contentContainerStyle, after.contentContainerStyle)
  )
}

export const ItemSizeEvaluator = memo(List, isSameList as never) as unknown as typeof List
