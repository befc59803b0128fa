// A rail with today's programmes that match the profile's filter.
import { faGear } from '@fortawesome/free-solid-svg-icons/faGear'
import { useCallback, useMemo, useState } from 'react'
import { useMinuteClock } from '../../../base/app/clocks/minuteClock'
import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { isPhone } from '../../../base/app/device/platform'
import { filterAgeRatings } from '../../../base/app/items/ageRating'
import { getMenuClearance } from '../../../base/app/layout/contentInsets'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { memo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { getChannelBundles, useContentStore } from '../../../base/app/stores/contentStore'
import { useEpgStore } from '../../../base/app/stores/epgStore'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { a11yProps, testID } from '../../../base/app/testId'
import { formatInterval } from '../../../base/app/texts/hourLabels'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { ButtonFrame } from '../../../kit/components/buttons/ButtonFrame'
import { buttonLook } from '../../../kit/components/buttons/buttonLook'
import { Icon } from '../../../kit/components/icons/Icon'
import type { FirstFocusToken } from '../../../kit/components/Pressable'
import { Text } from '../../../kit/components/texts/Text'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import type { CellInfo } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { View } from '../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { timeAtHour } from '../../../services/content/guide/boundsOfDay'
import { findCurrentChannelProgram } from '../../../services/content/guide/channelProgram'
import { isOnAir } from '../../../services/content/guide/onAir'
import { openProgram } from '../../../services/epg/openProgram'
import { usePressGates } from '../../commerce/usePressGates'
import { RailFrame } from '../../rails/frame/RailFrame'
import { type RailNeighbours, RailWrapper } from '../../rails/frame/RailWrapper'
import { getTitle } from '../../rails/frame/railHeaderLines'
import { type PressedRail, pressTile } from '../../rails/press/pressTile'
import { useQuickMenu } from '../../rails/press/useQuickMenu'
import { useRailTiles } from '../../rails/tiles'
import { EpgFilterModal } from './EpgFilterModal'
import { type EpgFilterEntry, filterEpgByCategoriesAndWindow } from './filterEpg'
import { type Interval, isIntervalSet } from './interval'
import { useSavedFilter } from './useSavedFilter'

type Props = RailNeighbours & {
  styling: RailDescriptor
  railIndex: number
  isLast?: boolean
  initialFocusToken?: FirstFocusToken
  /** Called without an item when the header gets the focus. */
  onFocus?: (item: unknown, styling: RailDescriptor) => void
  onWrapperFocus?: (railIndex: number, event: undefined, hasNoItems: boolean) => void
}

const HEADER_KEY = 'epgfilter_header_container-0'
const LIST_KEY = 'epgfilter_rail-0'

export const EpgFilterRail = memo(function EpgFilterRail(props: Props) {
  const { styling, railIndex, isLast, railNextFocusDown, nextFocusLeft, onFocus, onWrapperFocus } = props
  const translate = useTranslation()
  const screenName = useCurrentScreenName()
  const clock = useProfileStore(state => state.currentProfile.clock)
  const { times, category } = useSavedFilter()
  const entries = useEntries(category, times)
  const [isEditing, setEditing] = useState(false)

  const { Tile, drawnKind, sizing } = useRailTiles('Widescreen', styling, screenName)
  const { gates, dialog } = usePressGates()
  const { quickMenu, openQuickMenu } = useQuickMenu()
  const renderItem = useCallback(
    ({ item, index }: CellInfo<EpgFilterEntry>) => (
      <Tile
        item={item}
        styling={styling}
        sizing={sizing}
        elementType="Rails"
        hideTranslation
        focusOptions={{ focusKey: `wide-0-${index}` }}
        onFocus={() => onFocus?.(item, styling)}
        onPress={() => pressEntry(item, { styling, screenName, gates })}
        onLongPress={openQuickMenu && (() => openQuickMenu(item))}
      />
    ),
    [Tile, styling, sizing, screenName, onFocus, gates, openQuickMenu],
  )

  const { title_color, title_bold } = styling.placement ?? {}
  const text = { color: title_color || ON_PAGE_COLOR, fontWeight: title_bold ? 'bold' : 'normal' } as const
  const cogStyle = buttonLook(styling)
  const header = (indent: number) => (
    <FocusGroup
      testID={HEADER_KEY}
      focusKey={HEADER_KEY}
      trapFocusRight
      nextFocusUp={props.railNextFocusUp}
      nextFocusDown={entries.length > 0 ? LIST_KEY : railNextFocusDown}
      nextFocusLeft={nextFocusLeft ?? 'side-menu'}
      onFocus={() => onFocus?.(undefined, styling)}
      style={{ flexDirection: 'row', alignItems: 'center', gap: s(10), paddingLeft: indent, paddingVertical: s(6) }}
    >
      <ButtonFrame
        {...a11yProps(['epgfilter', 'filter_cog', 'button'], 'filter_parameters')}
        focusOptions={{ focusKey: 'epgfilter-cog' }}
        hasPreferredFocus={props.initialFocusToken}
        style={[cogStyle.box, { width: s(29), height: s(29) }]}
        onPress={() => setEditing(true)}
      >
        <Icon icon={faGear} color={cogStyle.color} size={getFontSize('text-lg')} />
      </ButtonFrame>
      <Text
        testID="epgfilter_title_text"
        role="heading"
        aria-level={2}
        numberOfLines={1}
        style={{ ...text, flexShrink: 1, fontSize: getFontSize('text-2xl') }}
      >
        {`${getTitle(styling)} ${isIntervalSet(times) ? formatInterval(times, clock) : ''}`}
      </Text>
    </FocusGroup>
  )

  const frame = { screenName, styling, railIndex, isLast, customHeader: header }
  return (
    <FocusGroup
      focusKey={props.railFocusKey}
      onFocus={() => onWrapperFocus?.(railIndex, undefined, false)}
      style={{ minHeight: s(100) }}
    >
      {entries.length > 0 ? (
        <RailWrapper
          {...frame}
          railsType={drawnKind}
          sizing={sizing}
          data={entries}
          renderItem={renderItem}
          railFocusKey={LIST_KEY}
          railNextFocusUp={HEADER_KEY}
          railNextFocusDown={railNextFocusDown}
        />
      ) : (
        <RailFrame {...frame} entryCount={0}>
          {() => (
            <View
              testID="epgfilter_content_container"
              // Keeps the text clear of a menu at the left edge of a phone.
              style={{ height: s(50), marginLeft: isPhone() ? getMenuClearance() : 0, justifyContent: 'center' }}
            >
              <Text
                testID={testID('epgfilter', 'empty_state', 'label')}
                style={{ ...text, textAlign: 'center', fontSize: getFontSize('text-lg') }}
              >
                {translate(category.length > 0 ? 'no_programs_found' : 'no_filters_selected')}
              </Text>
            </View>
          )}
        </RailFrame>
      )}
      {isEditing && <EpgFilterModal styling={styling} onPressClose={() => setEditing(false)} />}
      {dialog}
      {quickMenu}
    </FocusGroup>
  )
})

function useEntries(genres: readonly string[], times: Interval): EpgFilterEntry[] {
  const guide = useEpgStore(state => state.epgTv)
  const lineUp = useContentStore(getChannelBundles)
  const age = useProfileStore(state => state.currentProfile.parental?.index)
  const from = useMinuteClock(now => timeAtHour(now * 1000, times[0] ?? 0))
  const to = useMinuteClock(now => timeAtHour(now * 1000, times[1] ?? 0))
  const hasFilter = isIntervalSet(times) && genres.length > 0
  // biome-ignore lint/correctness/useExhaustiveDependencies: the filter reads guide, line-up and age from their stores
  return useMemo(
    () => (hasFilter ? filterAgeRatings(filterEpgByCategoriesAndWindow(genres, from, to)) : []),
    [hasFilter, genres, from, to, guide, lineUp, age],
  )
}

/** A press on a programme on air has the same effect as a press on the channel's tile. */
function pressEntry({ program, ...rest }: EpgFilterEntry, rail: PressedRail): void {
  const channel = rest as ContentItem
  if (isOnAir(program, serviceTimeSeconds())) pressTile(channel, rail)
  else openProgram({ i: channel._id, epg: findCurrentChannelProgram(channel).programList }, program.index)
}
