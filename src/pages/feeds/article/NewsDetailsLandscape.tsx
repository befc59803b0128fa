// The landscape layout of an article's page. A text that doesn't fit can be opened in a larger reader.
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { faExpand } from '@fortawesome/free-solid-svg-icons/faExpand'
import { faRotate } from '@fortawesome/free-solid-svg-icons/faRotate'
import { useState } from 'react'
import { isTV, isWebBased } from '../../../base/app/device/platform'
import { getContentInset, getContentLeftOffset } from '../../../base/app/layout/contentInsets'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useContentBottomPadding } from '../../../base/app/layout/useContentBottomPadding'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { a11yProps } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { DetailsButton } from '../../../kit/components/buttons/DetailsButton'
import { Icon } from '../../../kit/components/icons/Icon'
import { Pressable } from '../../../kit/components/Pressable'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { leaveDetails } from '../../../services/details/leaveDetails'
import type { NewsItem } from '../../../services/feeds/feed'
import type { DetailsStyling } from '../../details/rows/rowProps'
import { FeedLoading } from '../DetailsRssStandard'
import { publishedText } from '../dates'
import type { CatalogueFeed } from '../navigation'
import { ArticleImage } from './ArticleImage'
import { ArticleTiles, NEWS_LIST_FOCUS_KEY } from './ArticleTiles'
import { Byline } from './Byline'
import { Fullscreen } from './Fullscreen'
import { IconButton } from './IconButton'
import { articleKey, useNewsStyling, useSharedNewsDetails } from './useSharedNewsDetails'

const FULLSCREEN_KEY = 'fullscreen-button'
const buttonA11y = (button: string) => a11yProps(['rss', 'news_details', 'landscape', button, 'button'], button)

export function NewsDetailsLandscape() {
  const news = useSharedNewsDetails()
  const { newsItem, newsItemIndex, list, select, accentColor, isRefreshed } = news
  const styling = useNewsStyling()
  const [isReading, setReading] = useState(false)
  const [overflows, setOverflows] = useState(false)
  const { top } = useNavigationClearance()
  const insets = useSafeAreaInsets()
  const marginRight = getContentInset('details')
  const bottom = useContentBottomPadding()
  const clock = useProfileStore(({ currentProfile }) => currentProfile.clock)
  if (news.isLoading) return <FeedLoading holdsFocus />

  const selectAdjacent = (step: 1 | -1) => {
    const other = newsItemIndex >= 0 ? list[newsItemIndex + step] : undefined
    return other && (() => select(other))
  }
  return (
    <View
      testID="news_details_landscape_view_container"
      style={{
        flex: 1,
        minHeight: 0,
        marginTop: top - insets.top,
        paddingLeft: getContentLeftOffset(ScreenNames.Feed),
        paddingBottom: s(isTV() ? 24 : 10) + bottom,
      }}
    >
      <View
        style={{ flexDirection: 'row', alignItems: 'center', gap: s(10), marginTop: s(20), marginRight, flexShrink: 0 }}
      >
        {!isTV() && (
          <DetailsButton
            {...buttonA11y('back')}
            variant="icon-secondary"
            styling={styling}
            icon={faArrowLeft}
            onPress={leaveDetails}
          />
        )}
        <View style={{ flex: 1, minWidth: 0, gap: s(4) }}>
          <Text
            numberOfLines={2}
            style={{ maxWidth: '85%', color: ON_PAGE_COLOR, fontSize: getFontSize('text-2xl'), fontWeight: 'bold' }}
          >
            {newsItem?.title}
          </Text>
          <Text
            numberOfLines={1}
            style={{ color: styling.texts?.subtext_color || ON_PAGE_COLOR, fontSize: 1.2 * getFontSize('text-sm') }}
          >
            <Byline
              author={newsItem?.author}
              date={newsItem ? publishedText(newsItem, clock) : undefined}
              accentColor={accentColor}
            />
          </Text>
        </View>
        <IconButton
          {...buttonA11y('refresh')}
          icon={faRotate}
          styleId={styling.components?.button?._id}
          size={30}
          focusOptions={{ nextFocusDown: [FULLSCREEN_KEY, NEWS_LIST_FOCUS_KEY] }}
          hasPreferredFocus={isRefreshed}
          onPress={news.refreshFeed}
        />
      </View>
      <View
        style={{
          flex: 1,
          minHeight: 0,
          marginVertical: s(10),
          marginRight,
          borderWidth: s(1),
          borderColor: 'rgba(128, 128, 128, 0.6)',
          borderRadius: s(6),
          overflow: 'hidden',
        }}
      >
        {newsItem && (
          <NewsBlock
            key={articleKey(newsItem)}
            feed={news.feed}
            newsItem={newsItem}
            styling={styling}
            textOverflows={overflows}
            setTextOverflows={setOverflows}
          />
        )}
        {overflows && <FullscreenButton hasPreferredFocus={!isRefreshed} onPress={() => setReading(true)} />}
      </View>
      <View style={{ marginRight, marginLeft: -s(4) }}>
        <ArticleTiles
          list={list}
          firstIndex={newsItemIndex}
          styling={styling}
          form="landscape"
          buttonKey="button_2nd"
          width={201}
          genreLengthLimit={40}
          takesFocus={!isRefreshed}
          onSelect={select}
        />
      </View>
      {isReading && newsItem && (
        <Fullscreen
          feed={news.feed}
          newsItem={newsItem}
          styling={styling}
          accentColor={accentColor}
          onClose={() => setReading(false)}
          onPrevious={selectAdjacent(-1)}
          onNext={selectAdjacent(1)}
        />
      )}
    </View>
  )
}

function FullscreenButton(press: { hasPreferredFocus: boolean; onPress: () => void }) {
  const fontSize = getFontSize('text-base')
  return (
    <Pressable
      {...buttonA11y('fullscreen')}
      {...press}
      focusOptions={{ focusKey: FULLSCREEN_KEY, nextFocusDown: NEWS_LIST_FOCUS_KEY }}
      animatorOptions={useFocusStyles({ elementType: 'Rails' })}
      forbidScaleAnimation
      style={{
        position: 'absolute',
        bottom: s(10),
        alignSelf: 'center',
        flexDirection: 'row',
        alignItems: 'center',
        gap: s(8),
        paddingHorizontal: s(14),
        paddingVertical: s(7),
        borderRadius: s(6),
        backgroundColor: 'rgba(255, 255, 255, 0.15)',
      }}
    >
      <Icon icon={faExpand} color={ON_PAGE_COLOR} size={fontSize} />
      <Text style={{ color: ON_PAGE_COLOR, fontSize }}>{getTranslation('fullscreen')}</Text>
    </Pressable>
  )
}

type BlockProps = {
  feed: CatalogueFeed | null
  newsItem: NewsItem
  styling: DetailsStyling
  textOverflows: boolean
  setTextOverflows: (overflows: boolean) => void
}

const FADE = 80

/** The article's image, and as much of its text as fits. */
function NewsBlock({ feed, newsItem, styling, textOverflows, setTextOverflows }: BlockProps) {
  const [width, height] = isWebBased() ? [340, 160] : [400, 200]
  const fade = textOverflows ? `linear-gradient(to top, transparent ${s(FADE * 0.2)}px, #000 ${s(FADE)}px)` : undefined
  return (
    <View testID="first_child_Here" style={{ flex: 1, minHeight: 0, alignItems: 'center', WebkitMaskImage: fade }}>
      <ArticleImage feed={feed} image={newsItem.image} width={s(width)} height={s(height)} />
      <DescriptionText description={newsItem.description} styling={styling} setOverflows={setTextOverflows} />
    </View>
  )
}

type DescriptionProps = { description: string; styling: DetailsStyling; setOverflows: (overflows: boolean) => void }

function DescriptionText({ description, styling, setOverflows }: DescriptionProps) {
  const [heights] = useState({ box: 0, text: 0 })
  const measure = (name: keyof typeof heights) => (event: { nativeEvent: { layout: { height: number } } }) => {
    heights[name] = event.nativeEvent.layout.height
    if (heights.box && heights.text) setOverflows(heights.box <= heights.text)
  }
  return (
    <View
      onLayout={measure('box')}
      style={{ flex: 1, minHeight: 0, width: '70%', marginTop: s(10), overflow: 'hidden' }}
    >
      <Text
        onLayout={measure('text')}
        style={{
          flexShrink: 0,
          paddingTop: s(5),
          color: styling.texts?.title_color || ON_PAGE_COLOR,
          fontSize: getFontSize('text-lg'),
          lineHeight: s(20),
        }}
      >
        {description}
      </Text>
    </View>
  )
}
