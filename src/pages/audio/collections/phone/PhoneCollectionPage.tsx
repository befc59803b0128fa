/*
 * Builds the phone page of one audio collection and hands it to `PhoneCollection` for display.
 * `useCollectionPage` supplies the rows, their renderer, the search query, the action props and
 * the dialogs, while the component itself works out the sizes and addresses of the backdrop and
 * the cover. Cover, texts, buttons, play actions and the optional list header are joined into a
 * single header element, so they scroll together with the rows. The dialogs are rendered next to
 * the list instead of inside it.
 */
import { useMemo } from 'react'
import { getContentAreaWidth } from '../../../../base/app/layout/contentWidth'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../../base/app/layout/windowDimensions'
import { Navigation } from '../../../../base/app/routes/navigation'
import { ScreenNames } from '../../../../base/app/routes/screenNames'
import { useAppStore } from '../../../../base/app/stores/appStore'
import { playerStore } from '../../../../base/app/stores/playerStore'
import { DetailsActionButton } from '../../../../kit/components/buttons/DetailsActionButton'
import { Text } from '../../../../kit/components/texts/Text'
import { View } from '../../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../../kit/styles/pageColors'
import { aspectFor, audioSlotShape, resolveAudioImage } from '../../../../services/content/catalogue/audioImages'
import { CollectionBackButton, CollectionButtons } from '../page/CollectionButtons'
import { collectionMeta, descriptionIn } from '../page/collectionFacts'
import { artistLink, MaybeLink } from '../page/MetaLine'
import { useCollectionPage } from '../page/useCollectionPage'
import type { CollectionPageProps } from '../page/WideCollectionPage'
import { AudioCollectionActionsPortrait } from '../play/AudioCollectionActions'
import { getAudioArtistLink } from '../rows/rowTexts'
import { AudioListHeader } from '../search/AudioListHeader'
import { PhoneCollection } from './PhoneCollection'
import { PhoneHeader } from './PhoneHeader'

/**
 * Starts the test ids written here and is also passed as the prefix to the buttons, the actions
 * and the artist link.
 */
const ID = 'audiostandard_portra'

export function PhoneCollectionPage(props: CollectionPageProps) {
  const { collection, screenName, styling, isPreview } = props
  const page = useCollectionPage({
    ...props,
    // The navigation call carries no parameters, so the store is what tells the player which
    // trailer to show. It has to be filled before navigating; in the reverse order the screen
    // could open with an earlier source.
    playTrailer(url) {
      playerStore.getState().setTrailerScreenSource({ url, data: collection, screenName, styling })
      Navigation.navigate(ScreenNames.Trailer_Player)
    },
  })
  const { rows, renderRow, header } = page
  // Shared by the back button and the collection buttons, so both use the same button component,
  // id prefix and styling.
  const buttons = { Button: DetailsActionButton, idPrefix: ID, styling }
  const language = useAppStore(state => state.selectedLanguage)
  const { height } = useRealDimensions()
  const width = getContentAreaWidth()
  // The sizes are dependencies, so turning the device or resizing the window resolves new images,
  // while other renders keep the current addresses.
  const images = useMemo(() => {
    const shape = audioSlotShape(screenName, 'main-cover')
    // A poster is tall for its width, so it gets a smaller share of the page. With a width of 400,
    // a poster cover is 160 wide and a cover of another shape 280.
    const coverWidth = Math.round(width * (shape === 'poster' ? 0.4 : 0.7))
    // The height follows from the width: a cover 280 wide with an aspect of 1 is 280 high, and
    // with an aspect of 2 it is 140 high.
    const box = { width: coverWidth, height: Math.round(coverWidth / aspectFor(shape)) }
    const imageRequest = { type: screenName, collection }
    // `box` goes into both the image request and the layout, so the cover is requested at the size
    // at which it is laid out. The backdrop is requested for the content width and the full
    // height.
    return {
      backdrop: resolveAudioImage({ ...imageRequest, context: 'backdrop', width, height, blur: 30 }).uri,
      cover: { ...box, uri: resolveAudioImage({ ...imageRequest, context: 'main-cover', ...box }).uri },
    }
  }, [collection, screenName, width, height])
  return (
    <>
      <PhoneCollection
        gradient="details-audio"
        backdrop={images.backdrop}
        query={page.query}
        rows={rows}
        renderRow={renderRow}
        header={
          <View testID={`${ID}_list_header_view_container`}>
            <PhoneHeader
              styling={styling}
              cover={images.cover}
              title={collection.name ?? ''}
              description={descriptionIn(language, collection)}
              facts={<Facts {...props} />}
              backButton={!isPreview && <CollectionBackButton {...buttons} />}
              buttons={<CollectionButtons {...buttons} collection={collection} page={page} />}
            />
            <AudioCollectionActionsPortrait {...page.actions} testIDPrefix={ID} />
            {header && (
              <View style={{ marginHorizontal: s(16), marginTop: s(10), marginBottom: s(6) }}>
                <AudioListHeader {...header} />
              </View>
            )}
          </View>
        }
      />
      {page.dialogs}
    </>
  )
}

/**
 * The creator and the meta text below the description, each cut to one line.
 */
function Facts({ collection, styling }: CollectionPageProps) {
  const width = getContentAreaWidth()
  // Stays undefined when the collection has no artist link; the creator line is then left out and
  // the meta text stands alone.
  const creator = getAudioArtistLink(collection)?.person.name
  // Without `as const`, the weight and the alignment would widen to plain strings, and the literal
  // values would be lost to the type check of the style.
  const textStyle = {
    color: styling.texts?.title_color || ON_PAGE_COLOR,
    fontWeight: styling.texts?.title_bold ? 'bold' : 'normal',
    maxWidth: 0.9 * width,
    textAlign: 'center',
  } as const
  return (
    <View testID={`${ID}_text_fade_with_context_author_view_container`} style={{ alignItems: 'center', gap: s(4) }}>
      {creator && (
        <MaybeLink link={artistLink(collection, ID, creator)}>
          <Text
            testID={`${ID}_text_fade_with_context_creator_text_label`}
            numberOfLines={1}
            style={{ ...textStyle, fontSize: getFontSize('text-base') }}
          >
            {creator}
          </Text>
        </MaybeLink>
      )}
      <Text numberOfLines={1} style={{ ...textStyle, fontSize: getFontSize('text-xs') }}>
        {collectionMeta(collection)}
      </Text>
    </View>
  )
}
