// The TV guide on phones: a row for each channel, which opens the channel's programmes.
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass'
import { useCallback } from 'react'
import { getContentInset, getMenuClearance } from '../../../base/app/layout/contentInsets'
import { getContentWidth } from '../../../base/app/layout/contentWidth'
import { useContentBottomPadding } from '../../../base/app/layout/useContentBottomPadding'
import { useCurrentScreenType } from '../../../base/app/routes/currentScreen'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { appStore } from '../../../base/app/stores/appStore'
import { a11yProps } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { getSize } from '../../../base/host/window/windowSize'
import type { GuideStyling } from '../../../base/schemas/descriptor/guide'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import type { EpgChannel } from '../../../base/schemas/epg'
import { Input } from '../../../kit/components/typing/Input'
import { type CellInfo, ItemSizeEvaluator } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { ActivityIndicator, StyleSheet, View } from '../../../kit/focus/primitives'
import { getGlobalStyles } from '../../../kit/styles/globalStyles'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { type TvGuideData, useTvGuideData } from '../../../services/epg/useTvGuideData'
import { getElementLocation } from '../../rails/press/elementLocation'
import { GuideRowsArea } from '../selectors/GuideRowsArea'
import { GuideRowsStatus } from '../selectors/GuideRowsStatus'
import { CategorySelector, DaySelector, GenreSelector } from '../selectors/GuideSelectors'
import { CHANNEL_ROW_HEIGHT, PhoneChannelRow } from './phoneRows'
import type { ChannelDayParams } from './useChannelDay'

const GAP = 5
/**
 * Height that the rows leave free, so that a page that scrolls as a whole can be touched and scrolled outside the list.
 */
const SPACE_ABOVE = 250

export function TVGuide_Vertical({ styling }: { styling: GuideStyling }) {
  const guide = useTvGuideData()
  return (
    <View
      testID="tvguide_vertical_main_view_container"
      style={{
        flexGrow: 1,
        marginLeft: getMenuClearance(),
        paddingTop: GAP,
        paddingHorizontal: getContentInset('content'),
      }}
    >
      {guide.loaded ? (
        <>
          <Selectors guide={guide} styling={styling} />
          <GuideRowsStatus rows={guide.data} isFiltered testID="tvguide_horizontal" />
          {guide.data.length > 0 && <Channels guide={guide} styling={styling} />}
        </>
      ) : (
        <ActivityIndicator testID="tvguide_vertical_loading_view_container" color={ON_PAGE_COLOR} style={{ flex: 1 }} />
      )}
    </View>
  )
}

type Props = { guide: TvGuideData; styling: GuideStyling }

function Selectors(props: Props) {
  const { guide, styling } = props
  const width = getContentWidth('content')
  const half = (width - GAP) / 2
  const { login } = appStore.getState().application.authentication ?? {}
  return (
    <View testID="tvguide_vertical_date_view_container" style={{ gap: GAP }}>
      <DaySelector {...props} width={width} />
      <View testID="tvguide_vertical_category_dropdown_view_container" style={{ flexDirection: 'row', gap: GAP }}>
        <CategorySelector {...props} width={half} />
        <GenreSelector {...props} width={half} />
      </View>
      <Input
        {...a11yProps(['tvguide', 'search', 'input'], 'epg_search_placeholder')}
        styling={getGlobalStyles().getInput(styling.components?.input?._id ?? login?.components?.input?._id)}
        icon={faMagnifyingGlass}
        placeholder={getTranslation('epg_search_placeholder')}
        focusOptions={{ focusKey: 'tv-guide-search-input' }}
        value={guide.searchValue}
        onChangeText={guide.setSearchValue}
      />
    </View>
  )
}

function Channels({ guide: { data, offsetDay, selectionKey }, styling }: Props) {
  const paddingBottom = useContentBottomPadding() + 3
  const screen = useCurrentScreenType()
  const renderItem = useCallback(
    ({ item, index: channel_index }: CellInfo<EpgChannel>) => {
      const open = () => {
        const location = getElementLocation(styling as RailDescriptor, screen)
        const params: ChannelDayParams = { channel_id: item.i ?? '', offsetDay, channel_index, ...location }
        // Not `navigate`, which would return to an open page of another channel.
        Navigation.push(ScreenNames.Programs, params)
      }
      return <PhoneChannelRow row={item} offsetDay={offsetDay} styling={styling} onPress={open} />
    },
    [offsetDay, styling, screen],
  )
  return (
    <GuideRowsArea
      testID="tvguide_vertical_content_view_container"
      minHeight={getSize('window').height - SPACE_ABOVE}
      style={{ marginTop: 10 }}
    >
      <ItemSizeEvaluator
        key={selectionKey}
        data={data}
        keyExtractor={({ i }) => i}
        itemSize={CHANNEL_ROW_HEIGHT}
        itemSeperatorSize={10}
        style={[StyleSheet.absoluteFill, { backgroundColor: styling.tvguide?.backgroundColor }]}
        contentContainerStyle={{ paddingBottom }}
        renderItem={renderItem}
      />
    </GuideRowsArea>
  )
}
