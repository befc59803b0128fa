// The programmes of one channel in a row. A hidden element holds the focus, because another channel replaces the cells.
import { useCallback, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { isPhone, isTablet } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { useBackHandler } from '../../../base/app/routes/backHandler'
import { createStore } from '../../../base/app/stores/createStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { EpgProgram } from '../../../base/schemas/epg'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { getCurrentFocus, setFocus } from '../../../kit/focus/focus'
import { BLOCKED_DIRECTION } from '../../../kit/focus/focusKeys'
import { type CellInfo, ItemSizeEvaluator, type ListHandle } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { View } from '../../../kit/focus/primitives'
import { ScrollerWrapper } from './ScrollerWrapper'
import { getCellHeight, StripCell, type StripSelection } from './StripCell'
import { clampedIndex } from './stripRules'
import { useStripKeys } from './useStripKeys'

const SELECTOR_KEY = 'program_selector'

const getProgramStripSeparatorSize = () => s(10)

const SELECTOR = {
  focusKey: SELECTOR_KEY,
  nextFocusUp: BLOCKED_DIRECTION,
  nextFocusDown: BLOCKED_DIRECTION,
  nextFocusLeft: BLOCKED_DIRECTION,
  nextFocusRight: BLOCKED_DIRECTION,
}
const WITHOUT_PROGRAMS = [undefined]

type Props = {
  channel: ContentItem
  programs: readonly EpgProgram[]
  /** Index of the programme that is selected first, or -1. */
  programSelectedIndex: number
  cellWidth: number
  color: string
  changeChannel: (step: 1 | -1) => void
  onPressProgram: (program: EpgProgram | undefined) => void
  /** Called when the strip gets the focus, except by a mouse, and when the focus leaves it. */
  onEnteredChange: (isEntered: boolean) => void
  resetControlsTimeout: () => void
}

export function ProgramStrip(props: Props) {
  const { channel, programs, cellWidth, color, changeChannel, onEnteredChange, resetControlsTimeout } = props
  const cells: readonly (EpgProgram | undefined)[] = programs.length > 0 ? programs : WITHOUT_PROGRAMS
  const start = clampedIndex(props.programSelectedIndex, cells.length)
  const [selection] = useState((): StripSelection => createStore(() => ({ index: start, focused: false as boolean })))
  const list = useRef<ListHandle>(null)
  const isFocusedByMouse = useRef(false)
  const latest = useRef(props)
  latest.current = props

  const cellStep = cellWidth + getProgramStripSeparatorSize()
  const scrollTo = (index: number, animated: boolean) =>
    list.current?.scrollToOffset({ offset: index * cellStep, animated })
  const resetSelection = useEffectEvent(() => {
    selection.setState({ index: start })
    scrollTo(start, false)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: resets the selection whenever one of these changes
  useLayoutEffect(() => resetSelection(), [start, cells, cellStep])

  const move = (step: number) => {
    const index = clampedIndex(selection.getState().index + step, cells.length)
    selection.setState({ index })
    scrollTo(index, true)
  }
  // Also checks `focused`, which is set after the frame, so that the key press that enters the strip doesn't move the
  // selection.
  const hasFocus = () => selection.getState().focused && getCurrentFocus() === SELECTOR_KEY
  useStripKeys({
    isActive: hasFocus,
    steps: { left: () => move(-1), right: () => move(1), up: () => changeChannel(-1), down: () => changeChannel(1) },
    onRepeat: resetControlsTimeout,
  })

  const leave = useCallback(() => {
    if (getCurrentFocus() !== SELECTOR_KEY) return false
    latest.current.onEnteredChange(false)
    latest.current.resetControlsTimeout()
    setFocus('back')
    return true
  }, [])
  useBackHandler(leave, [leave])

  const press = useCallback((index: number) => latest.current.onPressProgram(latest.current.programs[index]), [])
  const selectByMouse = useCallback(
    (index: number) => {
      // Touch devices also report a tap as a mouse movement, which must not move the selection.
      if (isPhone() || isTablet()) return
      selection.setState({ index })
      if (getCurrentFocus() === SELECTOR_KEY) return
      isFocusedByMouse.current = true
      setFocus(SELECTOR_KEY)
    },
    [selection],
  )
  const renderItem = useCallback(
    ({ item, index }: CellInfo<EpgProgram | undefined>) => (
      <StripCell
        {...{ index, channel, color, selection }}
        program={item}
        width={cellWidth}
        onMouseSelect={selectByMouse}
        onPress={press}
      />
    ),
    [channel, color, selection, cellWidth, selectByMouse, press],
  )

  /** The arrow buttons at both ends scroll the list without changing the selection. */
  const arrowHandlers = (step: number) => {
    const scrollBy = (count: number) => {
      resetControlsTimeout()
      scrollTo(
        clampedIndex(Math.round((list.current?.element?.scrollLeft ?? 0) / cellStep) + count, cells.length),
        true,
      )
    }
    return { onPress: () => scrollBy(step), onLongPress: () => scrollBy(step * cells.length) }
  }
  return (
    <View testID="playerEPG_index_view_container" style={{ flex: 8, minWidth: 0, flexDirection: 'row', gap: s(3) }}>
      <FocusPressable
        focusOptions={SELECTOR}
        accessibilityLabel={channel.name}
        style={{ position: 'absolute', width: 1, height: 1 }}
        onFocus={() => {
          selection.setState({ focused: true })
          if (!isFocusedByMouse.current) onEnteredChange(true)
          isFocusedByMouse.current = false
        }}
        onBlur={() => {
          selection.setState({ focused: false })
          onEnteredChange(false)
        }}
        onPress={() => press(selection.getState().index)}
      />
      <ScrollerWrapper direction="left" {...arrowHandlers(-1)} />
      <View style={{ flex: 1, minWidth: 0, alignSelf: 'center' }} onTouchMove={resetControlsTimeout}>
        <ItemSizeEvaluator
          key={channel._id}
          ref={list}
          testID="player_epg_programs"
          horizontal
          data={cells}
          keyExtractor={program => program?.i}
          renderItem={renderItem}
          itemSize={cellWidth}
          itemHeight={getCellHeight()}
          itemSeperatorSize={getProgramStripSeparatorSize()}
          initialScrollIndex={start}
          viewportOffset={0}
        />
      </View>
      <ScrollerWrapper direction="right" {...arrowHandlers(1)} />
    </View>
  )
}
