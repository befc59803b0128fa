/*
 * Lays out a feed's podcast page in portrait as a `PhoneCollection` whose header holds the cover,
 * the texts, the buttons, the play actions and the search. State and handlers come from the same
 * page hook as in the landscape layout, so both behave alike and differ in arrangement. `Facts`
 * draws the short line about the feed and decides which part gives way when space is tight.
 */
import { getContentAreaWidth } from '../../../base/app/layout/contentWidth'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { a11yProps } from '../../../base/app/testId'
import { DetailsActionButton } from '../../../kit/components/buttons/DetailsActionButton'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import type { FeedPodcast } from '../../../services/feeds/feed'
import { PhoneCollection } from '../../audio/collections/phone/PhoneCollection'
import { PhoneHeader } from '../../audio/collections/phone/PhoneHeader'
import { AudioCollectionActionsPortrait } from '../../audio/collections/play/AudioCollectionActions'
import { AudioListHeader } from '../../audio/collections/search/AudioListHeader'
import { type PodcastLayoutProps, podcastCoverUrl, podcastFacts, usePodcastPage } from './usePodcastPage'

/**
 * Differs from the landscape helper in the 'portrait' part, which keeps the test ids of the two
 * layouts apart.
 */
const buttonA11y = (button: string) => a11yProps(['rss', 'podcast', 'portrait', button, 'button'], button)

export function RssPodcastPortrait(props: PodcastLayoutProps) {
  const { feed, styling } = props
  // `buttons.favorite` is false when the favorites feature is off, so it has to be tested before
  // it is spread into a button.
  const { buttons, header, actions, ...list } = usePodcastPage(props)
  // The cover takes 80% of the content width: 390 gives 312. The same number is the requested
  // image width and both sides of the box, which keeps the cover square. Without any image URL the
  // cover gets an empty string, so its `uri` stays a string.
  const side = Math.round(0.8 * getContentAreaWidth())
  return (
    <PhoneCollection
      {...list}
      gradient="details-rss"
      backdrop={podcastCoverUrl(props, { width: 100, height: 100, aspectRatio: '1:1', blur: 30 })}
      header={
        <View>
          <PhoneHeader
            styling={styling}
            cover={{ uri: podcastCoverUrl(props, { width: side }) ?? '', width: side, height: side }}
            title={feed.title}
            titleLines={4}
            description={feed.description}
            facts={<Facts feed={feed} />}
            backButton={<DetailsActionButton {...buttonA11y('back')} {...buttons.back} />}
            buttons={
              <>
                {buttons.favorite && <DetailsActionButton {...buttonA11y('favorite')} {...buttons.favorite} />}
                <DetailsActionButton {...buttonA11y('refresh')} {...buttons.refresh} />
              </>
            }
          />
          <AudioCollectionActionsPortrait {...actions} testIDPrefix="rss_podcast_portrait" />
          <View style={{ marginHorizontal: s(16), marginTop: s(10), marginBottom: s(6) }}>
            <AudioListHeader {...header} />
          </View>
        </View>
      }
    />
  )
}

/** A long list of authors is truncated. */
function Facts({ feed }: { feed: FeedPodcast }) {
  // Only the fact that equals the author may shrink, so the episode count and the update time keep
  // their full width. Each fact after the first carries its own separator: '12 episodes', 'Studio'
  // and '2 days' read as '12 episodes | Studio | 2 days'.
  const text = { color: ON_PAGE_COLOR, fontSize: getFontSize('text-base') }
  return (
    <View style={{ flexDirection: 'row', justifyContent: 'center', gap: s(4), maxWidth: '100%' }}>
      {podcastFacts(feed, false).map((fact, index) => (
        <Text key={fact} numberOfLines={1} style={{ ...text, minWidth: 0, flexShrink: fact === feed.author ? 1 : 0 }}>
          {index ? `| ${fact}` : fact}
        </Text>
      ))}
    </View>
  )
}
