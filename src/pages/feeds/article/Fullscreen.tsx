// A large reader for one article.
import { faChevronLeft } from '@fortawesome/free-solid-svg-icons/faChevronLeft'
import { faChevronRight } from '@fortawesome/free-solid-svg-icons/faChevronRight'
import { faSort } from '@fortawesome/free-solid-svg-icons/faSort'
import { isTV, isWebBased, isWebTV } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { useStickyPerfFlags } from '../../../base/app/performance/performanceFlags'
import { a11yProps } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { Text } from '../../../kit/components/texts/Text'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { View } from '../../../kit/focus/primitives'
import { ScrollView } from '../../../kit/focus/scrolling/ScrollView'
import { DialogTexts } from '../../../kit/modals/DialogLayer'
import { ModalShell } from '../../../kit/modals/ModalShell'
import { hexToRgba } from '../../../kit/styles/colors'
import { getGlobalStyles } from '../../../kit/styles/globalStyles'
import type { NewsItem } from '../../../services/feeds/feed'
import type { DetailsStyling } from '../../details/rows/rowProps'
import { publishedDay } from '../dates'
import type { CatalogueFeed } from '../navigation'
import { ArticleImage } from './ArticleImage'
import { Byline } from './Byline'
import { IconButton } from './IconButton'
import { useScrollAPI } from './useScrollAPI'
import { articleKey } from './useSharedNewsDetails'

type Props = {
  feed: CatalogueFeed | null
  newsItem: NewsItem
  styling: DetailsStyling
  accentColor: string
  onClose: () => void
  /** `onPrevious` and `onNext` are undefined if there is no such article. */
  onPrevious?: () => void
  onNext?: () => void
}

const FADE = 30
const buttonA11y = (button: string, label: string) => a11yProps(['rss', 'fullscreen', button, 'button'], label)

export function Fullscreen({ feed, newsItem, styling, accentColor, onClose, onPrevious, onNext }: Props) {
  const modal = getGlobalStyles().getModal(styling.components?.modal?._id)
  const { overflows, autoScrollEnabled, toggleAutoScroll, scrollProps } = useScrollAPI()
  const { width, height } = useRealDimensions()
  const { bottom } = useSafeAreaInsets()
  const canBlur = useStickyPerfFlags().clientBlur
  const styleId = modal.components?.button?._id
  const scrollLabel = autoScrollEnabled ? 'stop_auto_scroll' : 'start_auto_scroll'
  const autoScroll = {
    ...buttonA11y('autoscroll', scrollLabel),
    icon: faSort,
    styleId,
    size: 35,
    activeColor: autoScrollEnabled ? accentColor : undefined,
    onPress: toggleAutoScroll,
  }
  const text = { color: modal.title_color, textAlign: 'center' } as const
  const background = modal.background_color || '#000000'
  const fade = (direction: string) => ({
    position: 'absolute' as const,
    left: 0,
    right: 0,
    height: s(FADE),
    backgroundImage: `linear-gradient(${direction}, ${hexToRgba(background, 1)} 30%, ${hexToRgba(background, 0)})`,
  })
  return (
    <ModalShell
      onClose={onClose}
      backdropOpacity={canBlur ? 0.5 : 0.75}
      blur={canBlur ? (isWebTV() ? 10 : 5) : undefined}
    >
      <View
        testID="rss_fullscreen_view_container"
        style={{
          width: 0.6 * width,
          height: 0.9 * height - bottom,
          padding: s(10),
          backgroundColor: background,
          borderRadius: modal.border_radius,
          borderWidth: s(modal.border_width ?? 0),
          borderColor: modal.border_color,
        }}
      >
        <View style={{ flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', minHeight: s(35) }}>
          <View style={{ maxWidth: '70%', gap: s(2) }}>
            <Text
              numberOfLines={1}
              style={{ color: modal.title_color, fontSize: getFontSize('text-2xl'), fontWeight: 'bold' }}
            >
              {feed?.name}
            </Text>
            <Text numberOfLines={1} style={{ color: modal.subtext_color, fontSize: getFontSize('text-base') }}>
              <Byline author={newsItem.author} date={publishedDay(newsItem)} accentColor={accentColor} />
            </Text>
          </View>
          <FocusGroup style={{ flexDirection: 'row', gap: s(5) }}>
            {isTV() && overflows && <IconButton {...autoScroll} />}
            {onPrevious && (
              <IconButton
                {...buttonA11y('previous', 'previous')}
                icon={faChevronLeft}
                styleId={styleId}
                size={35}
                onPress={onPrevious}
              />
            )}
            {onNext && (
              <IconButton
                {...buttonA11y('next', 'next')}
                icon={faChevronRight}
                styleId={styleId}
                size={35}
                hasPreferredFocus
                onPress={onNext}
              />
            )}
          </FocusGroup>
        </View>
        <View style={{ flex: 1, minHeight: 0, overflow: 'hidden' }}>
          <ScrollView
            // With this key, another article starts at its top.
            key={articleKey(newsItem)}
            {...scrollProps}
            testID="rss_fullscreen_scroll_view"
            style={{ flex: 1, minHeight: 0 }}
            contentContainerStyle={{ alignItems: 'center', paddingVertical: s(FADE) }}
          >
            <DialogTexts>
              <Text style={{ ...text, fontSize: getFontSize('text-2xl'), fontWeight: 'bold' }}>{newsItem.title}</Text>
            </DialogTexts>
            <ArticleImage
              feed={feed}
              image={newsItem.image}
              width={0.6 * width - s(20)}
              height={s(isWebBased() ? 160 : 300)}
            />
            <Text
              testID="rss_fullscreen_description"
              style={{
                ...text,
                maxWidth: '92%',
                marginVertical: s(10),
                fontSize: 1.1 * getFontSize('text-base'),
                lineHeight: s(20),
              }}
            >
              {newsItem.description}
            </Text>
          </ScrollView>
          <View pointerEvents="none" style={{ ...fade('to bottom'), top: 0 }} />
          {overflows && <View pointerEvents="none" style={{ ...fade('to top'), bottom: 0 }} />}
        </View>
        {!isTV() && overflows && (
          <View style={{ alignItems: 'center', paddingTop: s(8) }}>
            <IconButton {...autoScroll} text={getTranslation(scrollLabel)} />
          </View>
        )}
      </View>
    </ModalShell>
  )
}
