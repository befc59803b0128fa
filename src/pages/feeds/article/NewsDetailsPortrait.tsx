// The page of an article on phones.
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { faRotate } from '@fortawesome/free-solid-svg-icons/faRotate'
import { faSort } from '@fortawesome/free-solid-svg-icons/faSort'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { getContentAreaWidth } from '../../../base/app/layout/contentWidth'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useContentBottomPadding } from '../../../base/app/layout/useContentBottomPadding'
import { a11yProps } from '../../../base/app/testId'
import { DetailsActionButton } from '../../../kit/components/buttons/DetailsActionButton'
import { RemoteImageHeightWidth } from '../../../kit/components/images/RemoteImageHeightWidth'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { ScrollView } from '../../../kit/focus/scrolling/ScrollView'
import { getImageStyles } from '../../../kit/styles/elementStyles'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { leaveDetails } from '../../../services/details/leaveDetails'
import { FeedLoading } from '../DetailsRssStandard'
import { publishedDay } from '../dates'
import { ArticleTiles, GenreChips } from './ArticleTiles'
import { Byline } from './Byline'
import { IconButton } from './IconButton'
import { useScrollAPI } from './useScrollAPI'
import { articleKey, useNewsStyling, useSharedNewsDetails } from './useSharedNewsDetails'

const buttonA11y = (button: string, label = button) =>
  a11yProps(['rss', 'news_details', 'portrait', button, 'button'], label)

/** Fades out both ends of a text that can be scrolled. */
const FADE = 'linear-gradient(transparent 5px, #000 25px, #000 calc(100% - 50px), transparent calc(100% - 10px))'

export function NewsDetailsPortrait() {
  const news = useSharedNewsDetails()
  const { newsItem, newsItemIndex, list, accentColor } = news
  const styling = useNewsStyling()
  const { texts, components } = styling
  const { overflows, autoScrollEnabled, toggleAutoScroll, scrollProps } = useScrollAPI()
  const width = getContentAreaWidth(s(20))
  const { top, left } = useNavigationClearance()
  const bottom = useContentBottomPadding()
  if (news.isLoading) return <FeedLoading holdsFocus />

  const title = {
    color: texts?.title_color || ON_PAGE_COLOR,
    fontSize: getFontSize('text-lg'),
    fontWeight: texts?.title_bold ? 'bold' : 'normal',
  } as const
  const byline = { fontSize: getFontSize('text-base'), fontWeight: texts?.subtext_bold ? 'bold' : 'normal' } as const
  return (
    <View
      testID="news_details_portrait_view_container"
      style={{ flex: 1, minHeight: 0, marginLeft: left, paddingTop: top, paddingBottom: bottom }}
    >
      <View
        style={{
          flexDirection: 'row',
          alignItems: 'center',
          justifyContent: 'space-between',
          gap: s(10),
          margin: s(10),
        }}
      >
        <DetailsActionButton
          {...buttonA11y('back')}
          variant="icon-secondary"
          styling={styling}
          icon={faArrowLeft}
          onPress={leaveDetails}
        />
        <Text numberOfLines={1} style={{ ...title, flex: 1, textAlign: 'center' }}>
          {news.feed?.name}
        </Text>
        <IconButton
          {...buttonA11y('refresh')}
          icon={faRotate}
          styleId={components?.button?._id}
          size={45}
          onPress={news.refreshFeed}
        />
      </View>
      <View style={{ flex: 1, minHeight: 0 }}>
        <ScrollView
          // With this key, another article starts at its top.
          key={newsItem ? articleKey(newsItem) : undefined}
          {...scrollProps}
          ignoresFocusOnTouch
          testID="news_details_portrait_scroll_view"
          style={{ flex: 1, minHeight: 0, WebkitMaskImage: overflows ? FADE : undefined }}
          contentContainerStyle={{ gap: s(6), paddingHorizontal: s(10), paddingTop: 25, paddingBottom: 50 }}
        >
          <Text style={title}>{newsItem?.title}</Text>
          <Text numberOfLines={1} style={{ ...byline, color: texts?.subtext_color }}>
            <Byline
              author={newsItem?.author}
              date={newsItem ? publishedDay(newsItem) : undefined}
              accentColor={accentColor}
            />
          </Text>
          {newsItem && newsItem.genres.length > 0 && (
            <ScrollView horizontal style={{ width }}>
              <GenreChips genres={newsItem.genres} />
            </ScrollView>
          )}
          {newsItem?.image && (
            <RemoteImageHeightWidth
              uri={getCorrectStoragePrefix({ imageUrl: newsItem.image, width, contentType: 'Feed' })}
              desiredWidth={width}
              desiredHeight={s(375)}
              style={{ marginVertical: s(6), borderRadius: getImageStyles().radius }}
            />
          )}
          <Text
            testID="news_details_portrait_description"
            style={{
              color: title.color,
              fontSize: getFontSize('text-base'),
              lineHeight: getFontSize('text-base') * 1.5,
            }}
          >
            {newsItem?.description}
          </Text>
        </ScrollView>
        {overflows && (
          <View style={{ position: 'absolute', right: s(10), bottom: s(10) }}>
            <IconButton
              {...buttonA11y('autoscroll', autoScrollEnabled ? 'stop_auto_scroll' : 'start_auto_scroll')}
              icon={faSort}
              styleId={components?.button?._id}
              size={40}
              activeColor={autoScrollEnabled ? accentColor : undefined}
              onPress={toggleAutoScroll}
            />
          </View>
        )}
      </View>
      <View style={{ flexShrink: 0, marginVertical: s(6), marginLeft: s(6) }}>
        <ArticleTiles
          list={list}
          firstIndex={newsItemIndex}
          styling={styling}
          form="portrait"
          buttonKey="button"
          width={175}
          onSelect={news.select}
        />
      </View>
    </View>
  )
}
