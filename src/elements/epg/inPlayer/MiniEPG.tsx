// The guide over a channel's player, in columns: categories, channels and, except on phones, the selected channel's
// programmes.
import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck'
import { isPhone, isTablet, isTV } from '../../../base/app/device/platform'
import { getCorrectCategories } from '../../../base/app/items/itemNames'
import { OVERSCAN } from '../../../base/app/layout/contentInsets'
import { getPlayerHeight, getPlayerWidth, s } from '../../../base/app/layout/sizes'
import { getChannelBundles, useContentStore } from '../../../base/app/stores/contentStore'
import { getTranslation } from '../../../base/app/texts/texts'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { xmark } from '../../../kit/components/icons/glyphs'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { ItemSizeEvaluator } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { View } from '../../../kit/focus/primitives'
import { ScrollView } from '../../../kit/focus/scrolling/ScrollView'
import { findCurrentChannelProgram } from '../../../services/content/guide/channelProgram'
import { usePressGates } from '../../commerce/usePressGates'
import type { GuideActions } from './guideActions'
import { getChannelRowHeight, MiniGuideCategoryRow, MiniGuideChannelRow, MiniGuideProgramRow } from './miniGuideRows'
import { useLandscapePlayerInsets } from './useLandscapePlayerInsets'
import { useSharedEPG } from './useSharedEPG'

const CATEGORIES = 'mini-epg-categories'
const CHANNELS = 'mini-epg-channel'
const PROGRAMS = 'mini-epg-program'
const TRAPS_VERTICAL_FOCUS = { trapFocusUp: true, trapFocusDown: true }

export function MiniEPG({ actions, onHide }: { actions: GuideActions; onHide: () => void }) {
  const guide = useSharedEPG(actions)
  const { channels, categoryIndex, channelListIndex, channelSelected, channelEpgSelected: programs } = guide
  const categories = getCorrectCategories(useContentStore(getChannelBundles))
  const { gates, dialog } = usePressGates()
  const insets = useLandscapePlayerInsets()

  const pressChannel = (channel: ContentItem) => {
    if (!isPhone() && findCurrentChannelProgram(channel).programList.length > 0) guide.onPressChannel(channel)
    else if (channel.upsell) gates.offerUpsell()
    else actions.onPressPlay(guide.choiceOf(channel))
  }

  const width = Math.round(getPlayerWidth() * 0.4 - s(45))
  const onAirSize = { width, height: Math.round((width * 9) / 16) }
  const programHeight = Math.max(s(48), getPlayerHeight() / 10)
  const firstProgram = Math.max(guide.programSelectedIndex, 0)
  const listPadding = { paddingVertical: s(isTV() ? OVERSCAN.vertical : 10) }
  const horizontalPadding = s(isTV() ? OVERSCAN.horizontal : 10)
  return (
    <View
      testID="player_mini_epg"
      style={{
        flex: 1,
        flexDirection: 'row',
        gap: s(isPhone() ? 8 : 16),
        paddingLeft: horizontalPadding + insets.left,
        paddingRight: horizontalPadding + insets.right,
        backgroundColor: 'rgba(0, 0, 0, 0.9)',
      }}
    >
      <FocusGroup {...TRAPS_VERTICAL_FOCUS} focusKey={CATEGORIES} nextFocusRight={CHANNELS} style={column(1)}>
        <ScrollView contentContainerStyle={[listPadding, { gap: s(4) }]}>
          <MiniGuideCategoryRow
            label={getTranslation('close')}
            icon={xmark}
            focusOptions={{ focusKey: 'mini-epg-close' }}
            onPress={onHide}
          />
          {categories.map(({ name, items = [] }, index) => (
            <MiniGuideCategoryRow
              key={index}
              label={`${name} (${items.length})`}
              icon={index === categoryIndex ? faCheck : undefined}
              isMarked={index === categoryIndex}
              hasPreferredFocus={index === categoryIndex}
              focusOptions={{ focusKey: `mini-epg-category-${index}` }}
              onPress={() => guide.onPressCategory(index)}
            />
          ))}
        </ScrollView>
      </FocusGroup>
      <View style={column(2)}>
        <ItemSizeEvaluator
          {...TRAPS_VERTICAL_FOCUS}
          key={categoryIndex}
          focusKey={CHANNELS}
          nextFocusLeft={CATEGORIES}
          nextFocusRight={PROGRAMS}
          data={channels}
          itemSize={getChannelRowHeight()}
          itemSeperatorSize={s(4)}
          initialFocusIndex={Math.max(channelListIndex, 0)}
          viewportOffset={listPadding.paddingVertical + 2 * getChannelRowHeight()}
          contentContainerStyle={listPadding}
          renderItem={({ item, index }) => (
            <MiniGuideChannelRow
              channel={item}
              isMarked={index === channelListIndex}
              focusOptions={{ focusKey: `${CHANNELS}-${index}` }}
              onPress={() => pressChannel(item)}
            />
          )}
        />
      </View>
      {!isPhone() && (
        <View style={column(2)}>
          {programs.length > 0 && (
            <ItemSizeEvaluator
              {...TRAPS_VERTICAL_FOCUS}
              key={channelSelected?._id}
              focusKey={PROGRAMS}
              nextFocusLeft={CHANNELS}
              data={programs}
              keyExtractor={({ i }) => i}
              estimatedItemSize={programHeight}
              itemSeperatorSize={s(2)}
              initialFocusIndex={firstProgram}
              viewportOffset={isTablet() ? 2 * programHeight : onAirSize.height}
              contentContainerStyle={listPadding}
              renderItem={({ item, index }) => (
                <MiniGuideProgramRow
                  program={item}
                  height={programHeight}
                  onAirSize={onAirSize}
                  focusOptions={{ focusKey: `${PROGRAMS}-${index}` }}
                  onPress={() => guide.showDetails(item)}
                />
              )}
            />
          )}
        </View>
      )}
      {guide.ProgramModal}
      {dialog}
    </View>
  )
}

const column = (share: number) => ({ flex: share, minWidth: 0 })
