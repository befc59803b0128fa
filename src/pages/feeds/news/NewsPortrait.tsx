// News as a list of articles, for phones.
import { useCallback, useRef } from 'react'
import { getContentAreaWidth } from '../../../base/app/layout/contentWidth'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useContentBottomPadding } from '../../../base/app/layout/useContentBottomPadding'
import { useFocusEffectBackHandler } from '../../../base/app/routes/backHandler'
import { useScrollReporter } from '../../../base/app/routes/useScrollReporter'
import { DetailsActionButton } from '../../../kit/components/buttons/DetailsActionButton'
import { Image } from '../../../kit/components/images/Image'
import { Text } from '../../../kit/components/texts/Text'
import { type CellInfo, ItemSizeEvaluator, type ListHandle } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { getImageStyles } from '../../../kit/styles/elementStyles'
import { ON_PAGE_COLOR, PAGE_BACKGROUND_COLOR } from '../../../kit/styles/pageColors'
import type { NewsItem } from '../../../services/feeds/feed'
import { NewsTile } from './NewsTile'
import { type NewsLayoutProps, newsFeedImageUrl, useNewsPage } from './useNewsPage'

const TILE_ID = ['rss', 'news', 'portrait', 'item', 'button']
const shade = (color: string) => `linear-gradient(transparent, ${color})`
/** A list that is scrolled by less counts as being at its top. */
const TOP_TOLERANCE = 10

export function NewsPortrait(props: NewsLayoutProps) {
  const { styling } = props
  const { newsItems, open, buttons } = useNewsPage(props, 'portrait')
  const { top, left } = useNavigationClearance()
  const width = getContentAreaWidth(s(10))
  const inset = getImageStyles(styling.override?.image).margin
  const list = useRef<ListHandle>(null)
  const renderItem = useCallback(
    ({ item, index }: CellInfo<NewsItem>) => (
      <View style={{ alignItems: 'center' }}>
        <NewsTile
          item={item}
          index={index}
          styling={styling}
          width={width}
          inset={inset}
          idParts={TILE_ID}
          shade={shade}
          onPress={() => open(index)}
        />
      </View>
    ),
    [styling, width, inset, open],
  )
  useFocusEffectBackHandler(() => {
    const isScrolled = (list.current?.element?.scrollTop ?? 0) > TOP_TOLERANCE
    if (isScrolled) list.current?.scrollToOffset({ offset: 0, animated: true })
    return isScrolled
  }, [])
  return (
    <View
      testID="news_portrait_view_container"
      style={{ flex: 1, minHeight: 0, marginLeft: left, backgroundColor: PAGE_BACKGROUND_COLOR }}
    >
      <ItemSizeEvaluator
        ListHeaderComponent={<Header {...props} buttons={buttons} />}
        ref={list}
        data={newsItems}
        renderItem={renderItem}
        itemSize={Math.round((width * 9) / 16)}
        itemSeperatorSize={s(4)}
        onScroll={useScrollReporter()}
        contentContainerStyle={{
          paddingTop: top,
          paddingBottom: s(10) + useContentBottomPadding(),
        }}
      />
    </View>
  )
}

type HeaderProps = NewsLayoutProps & { buttons: ReturnType<typeof useNewsPage>['buttons'] }

function Header({ item, feed, buttons }: HeaderProps) {
  const width = getContentAreaWidth()
  const variants = ['background', 'widescreen'] as const
  const imageWidth = width - s(50)
  const [back, ...others] = buttons
  // The favourite button is the outermost one.
  const rightButtons = others.reverse()
  return (
    <View
      testID="news_portrait_header_view_container"
      style={{ width, height: width, alignItems: 'center', justifyContent: 'center', marginBottom: s(6) }}
    >
      <Image
        uri={newsFeedImageUrl(item, variants, { width: 200, height: 200, aspectRatio: '1:1', blur: 30 }, feed.image)}
        style={{ ...StyleSheet.absoluteFill, width, height: width }}
      />
      <View style={[StyleSheet.absoluteFill, { backgroundImage: shade(PAGE_BACKGROUND_COLOR) }]} />
      <View
        testID="audiostandard_portra_text_fade_with_context_arrow_left_button_view_container"
        style={{
          position: 'absolute',
          top: s(10),
          width: '95%',
          flexDirection: 'row',
          justifyContent: 'space-between',
          zIndex: 1,
        }}
      >
        {back && <DetailsActionButton {...back} />}
        <View style={{ flexDirection: 'row', gap: s(5) }}>
          {rightButtons.map(button => (
            <DetailsActionButton key={button.testID} {...button} />
          ))}
        </View>
      </View>
      <Image
        uri={newsFeedImageUrl(item, variants, { width: imageWidth }, feed.image)}
        style={{
          // A positioned image appears above the gradient.
          position: 'relative',
          width: imageWidth,
          height: Math.round((imageWidth * 9) / 16),
          borderRadius: getImageStyles().radius,
        }}
      />
      <Text
        numberOfLines={2}
        style={{
          position: 'absolute',
          bottom: s(16),
          width: imageWidth,
          color: ON_PAGE_COLOR,
          fontSize: getFontSize('text-lg'),
          fontWeight: 'bold',
          textAlign: 'center',
        }}
      >
        {feed.title}
      </Text>
    </View>
  )
}
