// The full TV guide: a grid below selectors for day, category and genre, and a search field.
import type { WheelEvent } from 'react'
import { isAndroidBased, isIOS, isTablet, isTV, isTvOS, isWeb, isWebTV } from '../../../base/app/device/platform'
import { getContentWidth } from '../../../base/app/layout/contentWidth'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useMemo } from '../../../base/app/layout/layoutMemo'
import { getRealWidth, s } from '../../../base/app/layout/sizes'
import { isLeftNavigator } from '../../../base/app/routes/navigatorTypes'
import { getTranslation } from '../../../base/app/texts/texts'
import { toLocalizedUpperCase } from '../../../base/app/texts/toLocalizedUpperCase'
import { getSize } from '../../../base/host/window/windowSize'
import type { GuideStyling } from '../../../base/schemas/descriptor/guide'
import { setFocus } from '../../../kit/focus/focus'
import { View } from '../../../kit/focus/primitives'
import { openProgram } from '../../../services/epg/openProgram'
import { useTvGuideData } from '../../../services/epg/useTvGuideData'
import { GRID_FOCUS_KEY } from '../grid/gridMoves'
import { type GuideMeasures, guideTheme } from '../grid/guideTheme'
import { GuideRowsArea } from '../selectors/GuideRowsArea'
import { GuideSearch } from '../selectors/GuideSearch'
import { CategorySelector, DaySelector, GenreSelector } from '../selectors/GuideSelectors'
import { SelectorRow } from '../selectors/SelectorRow'
import { GridArea } from './GridArea'
import { GuideFrame } from './GuideFrame'
import { useGuideBackHandler } from './useGuideBackHandler'

const TEST_ID = 'tvguide_horizontal'
const MIN_SEARCH_WIDTH = 110

const measures = (): GuideMeasures => ({
  spaceAbove: s(130),
  rowHeight: Math.round(s(isAndroidBased() ? 66 : 77)),
  channelWidth: s(110),
  logoSize: s(45),
  channelDisplay: 'numberWithImage',
  titleSize: getFontSize('text-lg'),
  ribbonSize: getFontSize('text-xs'),
  ribbonText(key) {
    const label = toLocalizedUpperCase(getTranslation(key))
    return label.length < 7 ? label : `${label.slice(0, 5)}...`
  },
  showTimeInCell: true,
  hasOpaqueChannels: isIOS() || isTvOS(),
})

/** On web televisions, the wheel of a pointer remote moves the focus from the selectors into the grid. */
const enterByWheel = ({ deltaY, currentTarget, target }: WheelEvent) => {
  if (isWebTV() && deltaY > 0 && currentTarget.contains(target as Node)) setFocus(GRID_FOCUS_KEY)
}

export function TVGuide_Horizontal({ styling }: { styling: GuideStyling }) {
  const guide = useTvGuideData()
  const theme = useMemo(() => guideTheme(styling.tvguide, measures()), [styling.tvguide])
  useGuideBackHandler()

  const gap = s(isLeftNavigator() ? 5 : 10)
  // On tablets, the preferred width has a minimum, because in portrait orientation 18 % of the window is too narrow for
  // a date.
  const preferredWidth = isTablet() ? Math.max(getRealWidth() * 0.18, s(160)) : s(isLeftNavigator() ? 160 : 170)
  // The selectors are narrower if the page has no room for three of that width and the search field.
  const width = Math.min(preferredWidth, (getContentWidth('content') - s(MIN_SEARCH_WIDTH)) / 3 - gap)
  const selector = { guide, styling, width, height: isWeb() ? s(200) : 300 }
  return (
    <GuideFrame styling={styling} testID={TEST_ID}>
      <div onWheel={enterByWheel}>
        <SelectorRow testID={`${TEST_ID}_dropdown_view_container`} style={{ gap }}>
          <View testID={`${TEST_ID}_day_selector_view_container`}>
            <DaySelector {...selector} hasPreferredFocus={isTV()} />
          </View>
          <CategorySelector {...selector} />
          <GenreSelector {...selector} />
          <GuideSearch
            value={guide.searchValue}
            onChange={guide.setSearchValue}
            inputId={styling.components?.input?._id}
            width={width + s(40)}
          />
        </SelectorRow>
      </div>
      <GuideRowsArea
        testID={`${TEST_ID}_content_view_container`}
        minHeight={getSize('window').height - theme.spaceAbove}
        style={{ marginTop: s(10) }}
      >
        <GridArea
          guide={guide}
          testID={TEST_ID}
          theme={theme}
          hasArrows
          onCellPress={({ data }) => openProgram(guide.data[data.channel_index], data.program_index)}
        />
      </GuideRowsArea>
    </GuideFrame>
  )
}
