// The list that everything scrolls in: rails, pages of rails, grids. It draws only what is near the viewport, and always
// the cell that has the focus. Size and position of cells are taken as given, else read from the cells once drawn.
import { type ReactNode, type Ref, useContext, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react'
import { isBrowser, isTV } from '../../app/device/platform'
import { memo, useLayoutVersion } from '../../app/layout/layoutMemo'
import { getTranslation } from '../../app/texts/texts'
import { type ContainerProps, useContainer } from '../containers'
import { runInOrder } from '../frame'
import { type CommonProps, type Style, View } from '../primitives'
import { type ScrollEvent, scrollEventOf } from '../scrolling/ScrollView'
import { shallowEqual } from '../shallowEqual'
import { LineVisibilityContext } from './lineVisibility'
import { ListModel } from './listModel'
import { RowMemoryContext } from './rowMemory'
import '../scrolling/scrolling.css'

export type RenderTarget = 'Cell' | 'Measurement' | 'MeasurementNotScaled'

export type CellInfo<T> = {
  item: T
  index: number
  target: RenderTarget
  isLast: boolean
  extraData?: unknown
}

/** Of a horizontal list, as it stands now. */
export type ListMetrics = {
  itemWidth: number
  itemSeperatorSize: number
  scrollOffset: number
  viewportWidth: number
  /** The largest offset. */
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
  Pick<CommonProps, 'testID' | 'dataSet' | 'aria-label'> & {
    ref?: Ref<ListHandle>
    data: readonly T[]
    renderItem: (cell: CellInfo<T>) => ReactNode
    /** What makes an item the same after a reload. Without it the item's own id serves. */
    keyExtractor?: (item: T, index: number) => string | undefined
    horizontal?: boolean
    type?: 'row' | 'grid'
    numColumns?: number
    /** Length of a cell (of a row of cells in a grid) along the list, where it is known. */
    itemSize?: number
    estimatedItemSize?: number
    /** Of a list that is much smaller than the window, until it is measured. */
    estimatedViewportSize?: number
    /** Height of a rail's cell, where it is known: then nothing has to be measured. */
    itemHeight?: number
    itemSeperatorSize?: number
    style?: Style
    contentContainerStyle?: Style
    /** How far from the leading edge a focused cell is placed. */
    viewportOffset?: number | (() => number | undefined)
    initialFocusIndex?: number
    initialScrollIndex?: number
    /** How far beyond the viewport cells are drawn at least. */
    drawDistance?: number
    /** Focus that enters again begins anew instead of returning to the cell that had it. */
    disableFocusGroup?: boolean
    scrollEnabled?: boolean
    /** A fling moves a rail by one cell, which comes to rest in the middle. */
    snaps?: boolean
    extraData?: unknown
    ListHeaderComponent?: ReactNode
    ListFooterComponent?: ReactNode
    onScroll?: (event: ScrollEvent) => void
    onContentSizeChange?: (width: number, height: number) => void
  }

function List<T>(props: ListProps<T>) {
  const { ref, data, renderItem, horizontal = false, extraData, style, contentContainerStyle, onScroll } = props
  const element = useRef<HTMLDivElement>(null)
  const content = useRef<HTMLDivElement>(null)
  const kept = useContext(RowMemoryContext)
  const drawnFor = useLayoutVersion()
  const [model] = useState(() => new ListModel<T>(horizontal, kept, drawnFor))
  const [drawn, setDrawn] = useState(() => model.start(props))
  model.accept(props, drawnFor)

  useContainer(element, props, { cells: model, scroller: model, forgets: props.disableFocusGroup })
  useLayoutEffect(() => {
    if (element.current && content.current) return model.attach(element.current, content.current, setDrawn)
  }, [model])
  useLayoutEffect(() => model.afterDrawing(drawn))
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
      extraData={extraData}
      renderItem={renderItem as (cell: CellInfo<unknown>) => ReactNode}
    />
  )
  const { sizes } = model
  const { columns, lineCount } = sizes
  const gap = props.itemSeperatorSize ?? 0
  const spacer = (size: number, key: string) =>
    size > 0 && <div key={key} className="list-spacer" style={horizontal ? { width: size } : { height: size }} />

  const lines: ReactNode[] = []
  let end = 0
  for (const line of model.linesToDraw(drawn)) {
    lines.push(spacer(sizes.extent(end, line), `before-${line}`))
    end = line + 1
    if (columns === 1) lines.push(cell(line))
    else {
      const cells = Array.from({ length: columns }, (_, column) => line * columns + column)
      lines.push(
        <div
          key={`line-${line}`}
          className="list-line"
          data-line={line}
          style={{ gap, marginBottom: end < lineCount ? gap : 0 }}
        >
          {cells.map(index => (index < data.length ? cell(index) : <div key={index} className="list-cell" />))}
        </div>,
      )
    }
  }

  return (
    <View
      {...(horizontal && !isTV() && heardAs(props['aria-label']))}
      testID={props.testID}
      dataSet={props.snaps ? { ...props.dataSet, snaps: '' } : props.dataSet}
      ref={element}
      tabIndex={-1}
      className={`${horizontal ? 'scrolls-x' : 'scrolls-y'}${props.scrollEnabled === false ? ' scrolls-not' : ''}`}
      style={style}
      onScroll={({ currentTarget }) =>
        runInOrder(() => {
          if (!currentTarget.isConnected) return
          model.onScroll()
          onScroll?.(scrollEventOf(currentTarget))
        })
      }
    >
      <View
        ref={content}
        className={horizontal ? 'list-cells list-cells-x' : 'list-cells list-cells-y'}
        style={[contentContainerStyle, { '--gap': `${gap}px`, '--room': `${sizes.room}px` } as Style]}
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
        {lines}
        {spacer(sizes.extent(end, lineCount), 'after')}
        {props.ListFooterComponent && (
          <div className="view" data-edge="end">
            {props.ListFooterComponent}
          </div>
        )}
      </View>
    </View>
  )
}

/** Tab leads on to the next row, and nobody who only hears a tile knows that there are more beside it. */
const heardAs = (name?: string) => ({
  role: 'group',
  'aria-label': name,
  'aria-description': isBrowser() ? getTranslation('row_by_arrows') : undefined,
})

type CellProps = {
  model: ListModel<unknown>
  item: unknown
  index: number
  isLast: boolean
  extraData: unknown
  renderItem: (cell: CellInfo<unknown>) => ReactNode
}

const Cell = memo(function Cell({ model, item, index, isLast, extraData, renderItem }: CellProps) {
  const element = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => (element.current ? model.addCell(index, element.current) : undefined), [model, index])
  const keeps = model.rowMemoryOf(index)
  const sight = model.lines.sightOf(index)
  const content = renderItem({ item, index, target: 'Cell', isLast, extraData })
  const remembered = keeps ? <RowMemoryContext value={keeps}>{content}</RowMemoryContext> : content
  return (
    <div ref={element} className={isLast ? 'list-cell' : 'list-cell list-cell-apart'}>
      {sight ? <LineVisibilityContext value={sight}>{remembered}</LineVisibilityContext> : remembered}
    </div>
  )
})

const NEIGHBOURS = ['nextFocusUp', 'nextFocusDown', 'nextFocusLeft', 'nextFocusRight'] as const

// Parents build their props anew at each drawing: only what the list shows counts, and where the arrows lead from it.
function isSameList(before: ListProps<unknown>, after: ListProps<unknown>): boolean {
  return (
    before.data === after.data &&
    before.extraData === after.extraData &&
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
