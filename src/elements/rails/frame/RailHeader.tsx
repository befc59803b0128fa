// Title, tagline and image above a rail, and on phones its buttons.
import { faChevronRight } from '@fortawesome/free-solid-svg-icons/faChevronRight'
import { faListUl } from '@fortawesome/free-solid-svg-icons/faListUl'
import { isPhone, isTV } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useAppStore } from '../../../base/app/stores/appStore'
import { a11yProps } from '../../../base/app/testId'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { Icon } from '../../../kit/components/icons/Icon'
import { Image } from '../../../kit/components/images/Image'
import { Pressable } from '../../../kit/components/Pressable'
import { Text } from '../../../kit/components/texts/Text'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { View } from '../../../kit/focus/primitives'
import { getImageStyles } from '../../../kit/styles/elementStyles'
import { getFocusStylesWithOverride } from '../../../kit/styles/focusStyles'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { shouldShowOverviewAffordance } from '../items/entries'
import { isRailColored, RAIL_LINE_HEIGHT, railHeaderLines } from './railHeaderLines'

type Props = {
  styling: RailDescriptor
  /** Distance of the header from the rail's left edge. */
  offset: number
  entryCount: number
  /** Without content, the rail's own title is hidden. */
  hasContent: boolean
  multirail?: boolean
  categoryName?: string
  /** Without this function, there is no button for the overview page. */
  openOverviewPage?: () => void
  /** Shows the button for the guide on phones. */
  showEpgBlock?: boolean
}

export function RailHeader({
  styling,
  offset,
  entryCount,
  hasContent,
  multirail,
  categoryName,
  openOverviewPage,
  showEpgBlock,
}: Props) {
  // Re-renders the header when the viewer changes the language.
  useAppStore(state => state.selectedLanguage)
  const { title, tagline } = railHeaderLines(styling, { categoryName, hasContent })
  const { content, placement } = styling
  const { show_title, enable_overview, image } = content?.list ?? {}
  const mayHaveOverview = isPhone() && openOverviewPage && enable_overview
  const hasOverview = mayHaveOverview && shouldShowOverviewAffordance(content?.type, entryCount)
  const hasGuide = isPhone() && showEpgBlock

  const line = (text: string, name: string, size: string, paddingRight: number) => (
    <Text
      {...(name === 'title' && { role: 'heading', 'aria-level': 2 })}
      numberOfLines={1}
      testID={`views_top_part_${name}_text_label`}
      style={{
        paddingRight,
        color: placement?.title_color || ON_PAGE_COLOR,
        fontWeight: placement?.title_bold ? 'bold' : 'normal',
        fontSize: getFontSize(size),
        lineHeight: getFontSize(size) * RAIL_LINE_HEIGHT,
      }}
    >
      {text}
    </Text>
  )
  const row = {
    testID: 'views_top_part_main_view_container',
    style: {
      flexDirection: 'row',
      marginLeft: offset,
      marginTop: isRailColored(styling) ? s(12) : 0,
      marginBottom: s(8),
    },
    children: (
      <>
        {hasContent && show_title && enable_overview && image && <HeaderImage uri={image} />}
        <View testID="views_top_part_text_view_container" style={{ flexShrink: 1, justifyContent: 'center' }}>
          {title && line(title, 'title', 'text-xl', s(30))}
          {tagline && line(tagline, 'tagline', 'text-sm', s(10))}
        </View>
        {hasOverview && <OverviewButton onPress={openOverviewPage} />}
        {hasGuide && <GuideButton />}
      </>
    ),
  } as const
  return hasOverview && !multirail ? (
    // The whole header can be pressed, for taps that miss the small button.
    <FocusPressable {...row} role="group" focusable={false} onPress={openOverviewPage} />
  ) : (
    <View {...row} />
  )
}

function HeaderImage({ uri }: { uri: string }) {
  const size = s(isTV() ? 30 : 35)
  const style = { width: size, height: size, marginRight: s(10), borderRadius: s(getImageStyles().radius) / 2 }
  return <Image uri={uri} testID="views_top_part_image_element" style={style} />
}

const AT_THE_END = { flexGrow: 1, alignItems: 'flex-end' } as const

const OverviewButton = ({ onPress }: { onPress?: () => void }) => (
  <View
    testID="views_top_part_overview_view_container"
    style={{ ...AT_THE_END, justifyContent: 'center', paddingRight: s(10) }}
  >
    <Pressable
      {...a11yProps(['rail', 'header', 'overview', 'button'], 'open_details')}
      animatorOptions={getFocusStylesWithOverride('Buttons')}
      onPress={onPress}
      // The touch area is larger than the visible icon.
      style={{ paddingVertical: 30, paddingHorizontal: 40, marginVertical: -30, marginHorizontal: -40 }}
    >
      <Icon icon={faChevronRight} color={ON_PAGE_COLOR} size={getFontSize('text-xl')} />
    </Pressable>
  </View>
)

const GuideButton = () => (
  <View
    testID="views_top_part_epg_view_container"
    style={{ ...AT_THE_END, justifyContent: 'flex-end', paddingRight: s(10) }}
  >
    <Pressable
      {...a11yProps(['rail', 'header', 'epg', 'button'], 'show_tv_program_epg')}
      onPress={() => Navigation.navigate(ScreenNames.TV_Guide)}
      style={{ padding: 13, margin: -13 }}
    >
      <Icon icon={faListUl} color={ON_PAGE_COLOR} size={getFontSize('text-xl')} />
    </Pressable>
  </View>
)
