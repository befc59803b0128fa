/*
 * Lays out a feed's podcast page in landscape by filling the slots of `LandscapeCollection`. The
 * page hook supplies the rows, their renderer, the buttons, the list header and the play actions,
 * while this component adds the images, the line of facts and the choice of what is focused first.
 * The list header reports whether its search is open, and that state flows back into the focus
 * choice.
 */
import { useState } from 'react'
import { useMemo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { a11yProps } from '../../../base/app/testId'
import { DetailsButton } from '../../../kit/components/buttons/DetailsButton'
import { useSearchGatedInitialFocus } from '../../audio/collections/list/audioList'
import {
  COLLECTION_COVER_WIDTH,
  isListEmpty,
  LandscapeCollection,
} from '../../audio/collections/page/LandscapeCollection'
import { MetaLine } from '../../audio/collections/page/MetaLine'
import { AudioCollectionActions } from '../../audio/collections/play/AudioCollectionActions'
import { AudioListHeader } from '../../audio/collections/search/AudioListHeader'
import { type PodcastLayoutProps, podcastCoverUrl, podcastFacts, usePodcastPage } from './usePodcastPage'

/**
 * The name serves both as a part of the test id and as the label: 'back' gives the parts rss,
 * podcast, landscape, back, button.
 */
const buttonA11y = (button: string) => a11yProps(['rss', 'podcast', 'landscape', button, 'button'], button)

export function RssPodcastLandscape(props: PodcastLayoutProps) {
  const { feed, styling } = props
  // `list` keeps what is left: `rows`, `query` and `renderRow`. It is spread into the collection
  // and also tells whether the list is empty.
  const { buttons, header, actions, ...list } = usePodcastPage(props)
  const [isSearchOpen, setSearchOpen] = useState(false)
  // State without a setter keeps the value from the first render, even if `firstFocus` changes
  // later. With 'content' the first row, index 0, is to be focused; if the list is empty, the back
  // button is preferred instead.
  const [firstIndex] = useState(props.firstFocus === 'content' ? 0 : undefined)
  // The backdrop is blurred, so a 100 by 100 image is enough, while the cover is requested at its
  // scaled width. `podcastCoverUrl` takes the whole `props`, which is why that object is the
  // dependency.
  const images = useMemo(
    () => ({
      backdrop: podcastCoverUrl(props, { width: 100, height: 100, aspectRatio: '1:1', blur: 30 }),
      cover: {
        uri: podcastCoverUrl(props, { width: s(COLLECTION_COVER_WIDTH), height: s(COLLECTION_COVER_WIDTH) }),
        shape: 'square' as const,
      },
    }),
    [props],
  )
  return (
    <LandscapeCollection
      {...images}
      {...list}
      screenName={ScreenNames.Feed}
      styling={styling}
      gradient="details-rss"
      title={feed.title}
      description={feed.description}
      actions={<AudioCollectionActions {...actions} testIDPrefix="rss_podcast_landscape" />}
      meta={
        <MetaLine
          styling={styling}
          size="text-base"
          testID="audiostandard_landsc_text_fade_with_context_podcast_view_container"
        >
          {podcastFacts(feed, true).join(' | ')}
        </MetaLine>
      }
      buttons={
        <>
          <DetailsButton
            {...buttonA11y('back')}
            {...buttons.back}
            hasPreferredFocus={props.firstFocus === 'content' && isListEmpty(list)}
          />
          {buttons.favorite && <DetailsButton {...buttonA11y('favorite')} {...buttons.favorite} />}
          <DetailsButton {...buttonA11y('refresh')} {...buttons.refresh} />
        </>
      }
      search={<AudioListHeader {...header} onSearchOpenChange={setSearchOpen} />}
      firstIndex={useSearchGatedInitialFocus(firstIndex, isSearchOpen)}
    />
  )
}
