import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass'
import { getFontSize } from '../../base/app/layout/fontSize'
import { memo } from '../../base/app/layout/layoutMemo'
import { s } from '../../base/app/layout/sizes'
import { useProfileStore } from '../../base/app/stores/profileStore'
import { a11yProps, testID } from '../../base/app/testId'
import type { HeaderDescriptor } from '../../base/schemas/descriptor/header'
import { xmark } from '../../kit/components/icons/glyphs'
import { Icon } from '../../kit/components/icons/Icon'
import { Pressable } from '../../kit/components/Pressable'
import { Text } from '../../kit/components/texts/Text'
import { FocusGroup } from '../../kit/focus/FocusGroup'
import { ScrollView } from '../../kit/focus/scrolling/ScrollView'
import { getFocusStylesWithOverride } from '../../kit/styles/focusStyles'
import { getGlobalStyles } from '../../kit/styles/globalStyles'
import { removeSearchFromHistory } from '../../services/profiles/lists/searchHistory'

type Styling = HeaderDescriptor['searchbars']
type Props = { styling: Styling; onPress: (query: string) => void }

const HEIGHT = 30
const HISTORY_CHIP_RADIUS = 6

/** The profile's past searches, above the results. */
export const SearchHistory = memo(function SearchHistory({ styling, onPress }: Props) {
  const searches = useProfileStore(state => state.currentProfile.searches) ?? []
  if (searches.length === 0) return null
  return (
    <FocusGroup
      focusKey="search-history"
      nextFocusLeft="small-keyboard"
      nextFocusUp="search-bar"
      // The focus enters at the newest search, whichever direction it comes from.
      destinations={['search-history-0']}
      style={{ height: s(HEIGHT), marginTop: s(8) }}
    >
      <ScrollView horizontal contentContainerStyle={{ gap: s(5), width: 'max-content' }}>
        {searches.map((entry, index) => (
          <SearchHistoryChip key={entry} entry={entry} index={index} styling={styling} onPress={onPress} />
        ))}
      </ScrollView>
    </FocusGroup>
  )
})

const getChipInnerRadius = (radius = HISTORY_CHIP_RADIUS, borderWidth = 0): number => Math.max(0, radius - borderWidth)

type ChipProps = Pick<Props, 'styling' | 'onPress'> & { entry: string; index: number }

function SearchHistoryChip({ entry, index, styling, onPress }: ChipProps) {
  const input = getGlobalStyles().getInput(styling?.components?.input?._id)
  const { border_radius, border_width, border_color, background_color, text_color, text_bold, icon_color } = input
  const radius = getChipInnerRadius(border_radius, border_width)
  const iconColor = icon_color || text_color || '#ffffff'
  const half = { flexDirection: 'row', alignItems: 'center', height: '100%', paddingHorizontal: s(8) } as const
  const animatorOptions = getFocusStylesWithOverride('Buttons')
  return (
    <FocusGroup
      style={{
        flexDirection: 'row',
        height: s(HEIGHT),
        maxWidth: s(450),
        overflow: 'hidden',
        borderStyle: 'solid',
        borderRadius: border_radius ?? HISTORY_CHIP_RADIUS,
        borderWidth: border_width ?? 0,
        borderColor: border_color,
        backgroundColor: background_color ?? 'rgba(255, 255, 255, 0.1)',
      }}
    >
      <Pressable
        testID={testID('search', 'history', 'chip', entry)}
        accessibilityLabel={entry}
        focusOptions={{ focusKey: `search-history-${index}` }}
        animatorOptions={animatorOptions}
        forbidScaleAnimation
        onPress={() => onPress(entry)}
        style={{ ...half, flexShrink: 1, minWidth: 0, gap: s(6), borderRadius: `${radius}px 0 0 ${radius}px` }}
      >
        <Icon icon={faMagnifyingGlass} color={iconColor} size={s(10)} />
        <Text
          numberOfLines={1}
          style={{
            color: text_color,
            fontSize: getFontSize('text-base'),
            fontWeight: text_bold ? 'bold' : 'normal',
          }}
        >
          {entry}
        </Text>
      </Pressable>
      <Pressable
        {...a11yProps(['search', 'history', 'remove', entry], 'remove')}
        // After a removal, the next search has the same focus key and gets the focus.
        focusOptions={{ focusKey: `search-history-remove-${index}`, guarded: true }}
        animatorOptions={animatorOptions}
        forbidScaleAnimation
        onPress={() => removeSearchFromHistory(entry)}
        style={{ ...half, flexShrink: 0, borderRadius: `0 ${radius}px ${radius}px 0` }}
      >
        <Icon icon={xmark} color={iconColor} size={s(10)} />
      </Pressable>
    </FocusGroup>
  )
}
