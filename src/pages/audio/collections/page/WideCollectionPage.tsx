/*
 * Assembles the wide page of a collection by passing the rows, header, actions and dialogs of the
 * shared hook to the two-column layout. The outer component only puts the trailer provider above
 * the content, which must be inside it to read the trailer context. The content hands the
 * provider's play function to the hook, and the hook calls it when a trailer is chosen in a row's
 * options. A preview has neither header nor button row, and gets a row for going back and sharing
 * instead.
 */
import { useState } from 'react'
import { isWebBased } from '../../../../base/app/device/platform'
import { useMemo } from '../../../../base/app/layout/layoutMemo'
import { s } from '../../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../../base/app/layout/windowDimensions'
import { ScreenNames } from '../../../../base/app/routes/screenNames'
import { useAppStore } from '../../../../base/app/stores/appStore'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { BackAndShareRow } from '../../../../kit/components/buttons/BackAndShareRow'
import { DetailsButton } from '../../../../kit/components/buttons/DetailsButton'
import { StyleSheet, View } from '../../../../kit/focus/primitives'
import { aspectFor, audioSlotShape, resolveAudioImage } from '../../../../services/content/catalogue/audioImages'
import { findChildIndexByIdOrNumber } from '../../../../services/content/playback/latestEntry'
import { leaveDetails } from '../../../../services/details/leaveDetails'
import type { DetailsStyling } from '../../../details/rows/rowProps'
import { FadeDuringTrailer, PAGE_FADE_MS, TrailerOverlay } from '../../../details/trailer/TrailerOverlay'
import { TrailerProvider, useTrailerContext } from '../../../details/trailer/TrailerProvider'
import { useSearchGatedInitialFocus } from '../list/audioList'
import { AudioCollectionActions } from '../play/AudioCollectionActions'
import { AudioListHeader } from '../search/AudioListHeader'
import { CollectionBackButton, CollectionButtons } from './CollectionButtons'
import { collectionMeta, descriptionIn } from './collectionFacts'
import { COLLECTION_COVER_WIDTH, isListEmpty, LandscapeCollection } from './LandscapeCollection'
import { artistLink, MetaLine } from './MetaLine'
import { useCollectionPage } from './useCollectionPage'

export type CollectionPageProps = {
  collection: ContentItem
  screenName: string
  styling: DetailsStyling
  /** Set on the page of a shared title, on which the collection can't be played. */
  isPreview?: boolean
}

/**
 * `episodeId` selects the row at which the page opens. Without it, that is the first row.
 */
type Props = CollectionPageProps & { episodeId?: string }

const ID = 'audiostandard_landsc'

/** This page can play the trailers of single episodes, but shows none of the whole collection. */
export const WideCollectionPage = (props: Props) => (
  <TrailerProvider data={props.collection} screenName={props.screenName} canShowTrailer={false}>
    <Content {...props} />
  </TrailerProvider>
)

function Content(props: Props) {
  const { collection, screenName, styling, isPreview, episodeId } = props
  const trailer = useTrailerContext()
  const page = useCollectionPage({
    ...props,
    playTrailer: trailer.onPressTrailer,
  })
  const language = useAppStore(state => state.selectedLanguage)
  const { rows, renderRow, header } = page

  // Set by the list header and read below, where an open search affects which row may take the
  // initial focus.
  const [isSearchOpen, setSearchOpen] = useState(false)
  // Searched in the rows as they are sorted and filtered now, not in the collection's own order.
  // An episode in third place among the rows gives 2.
  const requestedIndex = episodeId ? findChildIndexByIdOrNumber(rows, { id: episodeId }) : 0
  // A negative index, such as -1 for an episode that isn't among the rows, becomes 0, so the page
  // falls back to the first row.
  const firstIndex = useSearchGatedInitialFocus(Math.max(0, requestedIndex), isSearchOpen)

  const size = useRealDimensions()
  // This `useMemo` comes from layoutMemo and not from React, so don't merge its import with that
  // of `useState`.
  const images = useMemo(() => {
    // Returned together with the address of the cover, because the layout needs the shape to
    // calculate the height at which it draws the image.
    const shape = audioSlotShape(screenName, 'main-cover')
    const width = Math.round(s(COLLECTION_COVER_WIDTH))
    const height = Math.round(s(COLLECTION_COVER_WIDTH) / aspectFor(shape))
    const imageRequest = { type: screenName, collection }
    // The backdrop is requested at the size of the window and the cover at the size at which it is
    // drawn, so a resized window leads to a new backdrop request.
    return {
      backdrop: resolveAudioImage({ ...imageRequest, context: 'backdrop', ...size, blur: 30 }).uri,
      cover: { shape, uri: resolveAudioImage({ ...imageRequest, context: 'main-cover', width, height }).uri },
    }
  }, [collection, screenName, size])

  const title = collection.name ?? ''
  // Shared by the back button and the other buttons, so that they look alike and have the same
  // prefix in their test ids. The back button asks for the focus only if the list is empty without
  // a search, as no row can take it then.
  const buttons = { Button: DetailsButton, idPrefix: ID, styling }
  // Leaves a book's description 2 lines on the web and 3 elsewhere, against 7 for other
  // collections.
  const isBook = screenName === ScreenNames.Audiobook
  // The trailer overlay and the dialogs are siblings of the fading part and not its children, so
  // its fade doesn't apply to them.
  return (
    <View style={{ flex: 1 }}>
      <FadeDuringTrailer style={StyleSheet.absoluteFill}>
        <LandscapeCollection
          {...images}
          screenName={screenName}
          styling={styling}
          gradient="details-audio"
          title={title}
          description={descriptionIn(language, collection)}
          descriptionLines={isBook ? (isWebBased() ? 2 : 3) : 7}
          actions={<AudioCollectionActions {...page.actions} testIDPrefix={ID} />}
          meta={<CollectionMetaLine collection={collection} styling={styling} />}
          buttons={
            !isPreview && (
              <>
                <CollectionBackButton {...buttons} hasPreferredFocus={isListEmpty(page)} />
                <CollectionButtons
                  {...buttons}
                  collection={collection}
                  page={page}
                  downloadVariant="detailsButtonRow"
                />
              </>
            )
          }
          search={header && <AudioListHeader {...header} onSearchOpenChange={setSearchOpen} />}
          query={page.query}
          rows={rows}
          firstIndex={firstIndex}
          renderRow={renderRow}
        />
        {isPreview && <BackAndShareRow styling={styling} onPressBack={leaveDetails} />}
      </FadeDuringTrailer>
      <TrailerOverlay styling={styling} title={title} initialAnimationDelay={PAGE_FADE_MS} />
      {page.dialogs}
    </View>
  )
}

/**
 * The same text is the visible line and the accessible name of the link. An audiobook with the
 * creator "Ann" and the language "en" gives "Ann | en", and an album gives only the creator.
 */
function CollectionMetaLine({ collection, styling }: Pick<Props, 'collection' | 'styling'>) {
  const text = collectionMeta(collection, { includeCreator: true })
  return (
    <MetaLine
      styling={styling}
      testID={`${ID}_text_fade_with_context_album_artist_text_label`}
      link={artistLink(collection, ID, text)}
    >
      {text}
    </MetaLine>
  )
}
