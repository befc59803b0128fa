// What can be done with a whole collection, beside playing it. `Button` is that of the page's layout.
import { faBookmark } from '@fortawesome/free-regular-svg-icons/faBookmark'
import { faHeart as faHeartOutline } from '@fortawesome/free-regular-svg-icons/faHeart'
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'
import { s } from '../../../app/layout/sizes'
import { getTranslation } from '../../../app/texts/texts'
import type { DetailsActionButton } from '../../../components/buttons/DetailsActionButton'
import type { DetailsButton } from '../../../components/buttons/DetailsButton'
import { useNetworkContext } from '../../../content/connection/network'
import { leaveDetails } from '../../../details/core/leaveDetails'
import type { DetailsStyling } from '../../../details/rows/rowProps'
import { DownloadButton } from '../../../downloads/DownloadButton'
import type { DownloadButtonVariant } from '../../../downloads/DownloadButtonView'
import type { ContentItem } from '../../../schemas/contentItem'
import type { useCollectionPage } from './useCollectionPage'

type Look = {
  /**
   * A component, not an element: the buttons are created here, so both kinds have to accept what
   * `lookOf` returns.
   */
  Button: typeof DetailsButton | typeof DetailsActionButton
  /** Of the names by which tests find the buttons. */
  idPrefix: string
  styling: DetailsStyling
}

/**
 * The props that the buttons of a layout share. `name` goes into the test name only, and `label`
 * is a text key: the prefix "album" with "heart" gives
 * "album_text_fade_with_context_heart_button_action". The buttons spread this first, so a prop
 * written after it wins.
 */
const lookOf = ({ idPrefix, styling }: Look, name: string, label: string) => ({
  testID: `${idPrefix}_text_fade_with_context_${name}_button_action`,
  accessibilityLabel: getTranslation(label),
  variant: 'icon-secondary',
  buttonKey: 'button_5th' as const,
  styling,
})

/**
 * `hasPreferredFocus` is taken out so that `look` is left with the layout's part alone. The dotted
 * tag `look.Button` is what lets JSX render a component held in an object with a lower-case name.
 */
export const CollectionBackButton = ({ hasPreferredFocus, ...look }: Look & { hasPreferredFocus?: boolean }) => (
  <look.Button
    {...lookOf(look, 'arrow_left', 'back')}
    icon={faArrowLeft}
    hasPreferredFocus={hasPreferredFocus}
    onPress={leaveDetails}
  />
)

type Props = Look & {
  collection: ContentItem
  /**
   * Just these two results of the page's hook are needed, so its whole result fits here as well.
   */
  page: Pick<ReturnType<typeof useCollectionPage>, 'favorite' | 'addToPlaylist'>
  downloadVariant?: DownloadButtonVariant
}

/**
 * Each button has its own condition: the heart needs a connection and the favourites feature, and
 * the bookmark needs a handler from the page. The download button is rendered in any case and gets
 * the whole collection as one batch.
 */
export function CollectionButtons({ collection, page, downloadVariant, ...look }: Props) {
  const { connected } = useNetworkContext()
  const { favorite, addToPlaylist } = page
  // What the rest parameter leaves in `look` is exactly a `Look`, which is why it can go to
  // `lookOf` whole.
  const { Button, idPrefix, styling } = look
  return (
    <>
      <DownloadButton
        styling={styling}
        mediaCollection={collection}
        batchDownload
        variant={downloadVariant}
        buttonKey="button_5th"
        testIdPrefix={`${idPrefix}_download`}
        // On a phone it stands among details buttons.
        style={downloadVariant ? undefined : { width: s(45), height: s(45) }}
      />
      {connected && favorite.isAllowed && (
        <Button
          {...lookOf(look, 'heart', 'favorite')}
          icon={favorite.isFavorite ? faHeart : faHeartOutline}
          aria-pressed={favorite.isFavorite}
          onPress={favorite.toggle}
        />
      )}
      {addToPlaylist && (
        <Button {...lookOf(look, 'playlist', 'add_to_playlist')} icon={faBookmark} onPress={addToPlaylist} />
      )}
    </>
  )
}
