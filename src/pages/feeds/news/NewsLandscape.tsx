// News as a grid of articles.
import { useCallback } from 'react'
import { isPWA, isWebBased } from '../../../base/app/device/platform'
import { getContentInset, getContentLeftOffset } from '../../../base/app/layout/contentInsets'
import { getContentAreaWidth } from '../../../base/app/layout/contentWidth'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { useMemo } from '../../../base/app/layout/layoutMemo'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useContentBottomPadding } from '../../../base/app/layout/useContentBottomPadding'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { getTranslation } from '../../../base/app/texts/texts'
import { useFirstFocusToken } from '../../../elements/rails/useFirstFocusToken'
import { DetailsButton } from '../../../kit/components/buttons/DetailsButton'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { Image } from '../../../kit/components/images/Image'
import { Text } from '../../../kit/components/texts/Text'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { MENU_BELOW } from '../../../kit/focus/focusKeys'
import { type CellInfo, ItemSizeEvaluator } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { getImageStyles } from '../../../kit/styles/elementStyles'
import { getFocusStylesWithOverride, tileFocusStyle } from '../../../kit/styles/focusStyles'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import type { NewsItem } from '../../../services/feeds/feed'
import { timeSinceUpdate } from '../dates'
import { NewsTile } from './NewsTile'
import { type NewsLayoutProps, newsFeedImageUrl, useNewsPage } from './useNewsPage'

const GAP = 4
/** Space beside the outer tiles, which may grow when they have the focus. */
const FOCUS_PADDING = 10
const TILE_ID = ['rss', 'news', 'landscape', 'tile']
const shade = (color: string) => `linear-gradient(transparent 30%, ${color}e6 85%)`

const getColumnCount = (): number => (isWebBased() && !isPWA() ? 4 : 3)

export function NewsLandscape(props: NewsLayoutProps) {
  const { item, feed } = props
  const { newsItems, open, buttons } = useNewsPage(props, 'landscape')
  const size = useRealDimensions()
  const { top } = useNavigationClearance()
  const insets = useSafeAreaInsets()
  const inset = getContentInset('details')
  const left = getContentLeftOffset(ScreenNames.Feed)
  const { radius } = getImageStyles()
  const blurred = { width: 100, height: 100, aspectRatio: '1:1', blur: 30 }
  const backdrop = newsFeedImageUrl(item, ['background', 'widescreen', 'square'], blurred)
  const logo = newsFeedImageUrl(item, ['widescreen', 'background', 'square'], { width: s(120) })
  return (
    <View testID="news_landscape_view_container" style={{ ...size, overflow: 'hidden' }}>
      <Image uri={backdrop} style={{ ...StyleSheet.absoluteFill, ...FILL }} />
      <Image uri={newsFeedImageUrl(item, [], blurred, feed.image)} style={{ ...StyleSheet.absoluteFill, ...FILL }} />
      <GradientOverlay type="details-rss" />
      <View
        style={{
          flexDirection: 'row',
          alignItems: 'center',
          justifyContent: 'space-between',
          marginLeft: left,
          marginTop: top - insets.top + s(20),
          marginRight: inset,
          marginBottom: s(14),
        }}
      >
        <View style={{ flex: 1, minWidth: 0, flexDirection: 'row', alignItems: 'center', gap: s(14) }}>
          <Image uri={logo} contentFit="cover" style={{ width: s(120), height: s(60), borderRadius: radius }} />
          <View style={{ flex: 1, minWidth: 0, gap: s(4) }}>
            <Text
              numberOfLines={1}
              style={{ color: ON_PAGE_COLOR, fontSize: getFontSize('text-lg'), fontWeight: 'bold' }}
            >
              {feed.title}
            </Text>
            <Text numberOfLines={1} style={{ color: ON_PAGE_COLOR, fontSize: getFontSize('text-base') }}>
              {`${getTranslation('updated')} ${timeSinceUpdate(feed)}`}
            </Text>
          </View>
        </View>
        <FocusGroup trapFocusRight style={{ flexDirection: 'row' }}>
          {buttons.map(button => (
            <DetailsButton key={button.testID} {...button} />
          ))}
        </FocusGroup>
      </View>
      {newsItems.length > 0 && <NewsGrid {...props} newsItems={newsItems} open={open} left={left} inset={inset} />}
    </View>
  )
}

const FILL = { width: '100%', height: '100%' }

type GridProps = NewsLayoutProps & {
  newsItems: readonly NewsItem[]
  open: (index: number) => void
  left: number
  inset: number
}

function NewsGrid({ styling, newsItems, open, left, inset, firstFocus: focusTarget }: GridProps) {
  const columns = getColumnCount()
  const gridFocus = getFocusStylesWithOverride('Grids')
  const border = gridFocus.focus.borderWidth || 1
  const width = Math.floor((getContentAreaWidth() - 2 * inset) / columns - s(5) - 2 * border)
  const focusStyle = tileFocusStyle(gridFocus, width)
  const firstFocus = useFirstFocusToken(focusTarget === 'content')
  const imageInset = useMemo(() => getImageStyles(styling.override?.image).margin + border, [styling, border])
  const renderItem = useCallback(
    ({ item, index }: CellInfo<NewsItem>) => (
      <NewsTile
        item={item}
        index={index}
        styling={styling}
        width={width}
        inset={imageInset}
        idParts={TILE_ID}
        shade={shade}
        animatorOptions={focusStyle}
        isFirstRow={index < columns}
        hasPreferredFocus={index === 0 ? firstFocus : undefined}
        focusOptions={{ focusKey: `news-${index}` }}
        onPress={() => open(index)}
      />
    ),
    [styling, width, imageInset, focusStyle, columns, firstFocus, open],
  )
  const rowHeight = Math.round((width * 9) / 16)
  return (
    <View style={{ flex: 1, minHeight: 0, marginLeft: left - s(FOCUS_PADDING), marginRight: inset - s(FOCUS_PADDING) }}>
      <ItemSizeEvaluator
        type="grid"
        focusKey="news-grid"
        nextFocusLeft="side-menu"
        trapFocusRight
        nextFocusDown={MENU_BELOW}
        numColumns={columns}
        data={newsItems}
        renderItem={renderItem}
        itemSize={rowHeight}
        itemSeperatorSize={s(GAP)}
        drawDistance={3 * rowHeight + s(GAP)}
        initialFocusIndex={0}
        contentContainerStyle={{
          paddingHorizontal: s(FOCUS_PADDING),
          paddingTop: s(6),
          paddingBottom: s(10) + useContentBottomPadding(),
        }}
      />
    </View>
  )
}
