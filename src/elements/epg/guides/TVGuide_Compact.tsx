// The compact TV guide: a panel about the selected programme, with a live preview, above a small grid.
import { useEffect, useRef, useState } from 'react'
import { isTablet, isTV, isWeb } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useMemo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { toLocalizedUpperCase } from '../../../base/app/texts/toLocalizedUpperCase'
import { getSize } from '../../../base/host/window/windowSize'
import type { GuideStyling } from '../../../base/schemas/descriptor/guide'
import { getCurrentFocus, setFocus } from '../../../kit/focus/focus'
import { nodeByFocusKey } from '../../../kit/focus/focusKeys'
import { View } from '../../../kit/focus/primitives'
import type { GuideProgram } from '../../../services/epg/guideChannels'
import { openProgram } from '../../../services/epg/openProgram'
import { useTvGuideData } from '../../../services/epg/useTvGuideData'
import { GRID_FOCUS_KEY } from '../grid/gridMoves'
import { type GuideMeasures, guideTheme } from '../grid/guideTheme'
import { GuideRowsArea } from '../selectors/GuideRowsArea'
import { CATEGORY_SELECTOR_KEY, CategorySelector, DaySelector } from '../selectors/GuideSelectors'
import { SelectorRow } from '../selectors/SelectorRow'
import { GridArea } from './GridArea'
import { GuideFrame } from './GuideFrame'
import { type CompactGuideSelection, ProgramPanel } from './ProgramPanel'
import { useGuideBackHandler } from './useGuideBackHandler'

const TEST_ID = 'tvguide_compact'
const SELECT_DELAY_MS = 100

const measures = (): GuideMeasures => ({
  spaceAbove: s(250),
  rowHeight: Math.round(s(40)),
  channelWidth: s(160),
  logoSize: s(30),
  channelDisplay: 'imageWithNumber',
  titleSize: 1.3 * getFontSize('text-base'),
  ribbonSize: getFontSize('text-sm'),
  ribbonText: key => toLocalizedUpperCase(getTranslation(key)),
  showTimeInCell: false,
})

const getMinHeight = () => (isWeb() ? getSize('window').height - s(215) : s(isTablet() ? 250 : 230))

export function TVGuide_Compact({ styling }: { styling: GuideStyling }) {
  const guide = useTvGuideData()
  const theme = useMemo(() => guideTheme(styling.tvguide, measures()), [styling.tvguide])
  useGuideBackHandler()
  useEffect(() => setFocus(nodeByFocusKey(GRID_FOCUS_KEY) ? GRID_FOCUS_KEY : CATEGORY_SELECTOR_KEY), [])
  // Rows that load late take the focus, unless the viewer has moved it in the meantime.
  const hasRows = guide.loaded && guide.normalizedData.length > 0
  const isAwaitingRows = useRef(!hasRows)
  useEffect(() => {
    if (!hasRows || !isAwaitingRows.current) return
    isAwaitingRows.current = false
    if (getCurrentFocus() === CATEGORY_SELECTOR_KEY) setFocus(GRID_FOCUS_KEY)
  }, [hasRows])

  const [selection, setSelection] = useState<CompactGuideSelection>()
  const [isFocusMoving, setFocusMoving] = useState(false)
  const selectTimer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(selectTimer.current), [])
  const select = ({ data: { channel_index, program_index } }: GuideProgram, delayMs: number) => {
    const row = guide.data[channel_index]
    const channel = guide.channels.find(({ _id }) => _id === row?.i)
    clearTimeout(selectTimer.current)
    if (!row || !channel) return
    const selected = { channel, row, programIndex: program_index }
    setFocusMoving(true)
    selectTimer.current = setTimeout(() => {
      setSelection(selected)
      setFocusMoving(false)
    }, delayMs)
  }
  const press = (cell: GuideProgram) => {
    if (isTV()) openProgram(guide.data[cell.data.channel_index], cell.data.program_index)
    else select(cell, 0)
  }

  const selector = { guide, styling, width: s(200), height: 300 }
  return (
    <GuideFrame styling={styling} testID={TEST_ID}>
      <View
        testID={`${TEST_ID}_content_view_container`}
        style={{ height: s(isTablet() ? 170 : 150), justifyContent: 'center' }}
      >
        {selection && <ProgramPanel selection={selection} styling={styling} hasPreview={!isFocusMoving} />}
      </View>
      <View testID={`${TEST_ID}_content_orientation_changed_view_container`} style={{ flexGrow: 1 }}>
        <SelectorRow
          testID={`${TEST_ID}_date_view_container`}
          style={{ gap: s(10), height: s(35), marginVertical: s(10) }}
        >
          <View testID={`${TEST_ID}_date_dropdown_view_container`}>
            <DaySelector {...selector} />
          </View>
          <CategorySelector {...selector} />
        </SelectorRow>
        <GuideRowsArea testID={`${TEST_ID}_content_loaded_view_container`} minHeight={getMinHeight()}>
          <GridArea
            guide={guide}
            testID={TEST_ID}
            theme={theme}
            onCellFocus={cell => select(cell, SELECT_DELAY_MS)}
            onCellPress={press}
          />
        </GuideRowsArea>
      </View>
    </GuideFrame>
  )
}
