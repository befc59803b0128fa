// The back, download, favourite and playlist buttons of a collection's page.
import { faBookmark } from '@fortawesome/free-regular-svg-icons/faBookmark'
import { faHeart as faHeartOutline } from '@fortawesome/free-regular-svg-icons/faHeart'
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'
import { s } from '../../../../base/app/layout/sizes'
import { getTranslation } from '../../../../base/app/texts/texts'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { DownloadButton } from '../../../../elements/downloads/DownloadButton'
import type { DownloadButtonVariant } from '../../../../elements/downloads/DownloadButtonView'
import type { DetailsActionButton } from '../../../../kit/components/buttons/DetailsActionButton'
import type { DetailsButton } from '../../../../kit/components/buttons/DetailsButton'
import { useNetworkContext } from '../../../../services/content/connection/network'
import { leaveDetails } from '../../../../services/details/leaveDetails'
import type { DetailsStyling } from '../../../details/rows/rowProps'
import type { useCollectionPage } from './useCollectionPage'

/**
 * What the buttons of one page layout have in common. The layout chooses the component, so the
 * props set below have to suit both kinds.
 */
type ButtonConfig = {
  Button: typeof DetailsButton | typeof DetailsActionButton
  idPrefix: string
  styling: DetailsStyling
}

/**
 * `name` only goes into the test id, while `label` is a text key that is translated here. With the
 * prefix 'album', the heart gets 'album_text_fade_with_context_heart_button_action'. Tests may
 * look for these ids, so renaming a button has effects outside the interface.
 */
const buttonProps = ({ idPrefix, styling }: ButtonConfig, name: string, label: string) => ({
  testID: `${idPrefix}_text_fade_with_context_${name}_button_action`,
  accessibilityLabel: getTranslation(label),
  variant: 'icon-secondary',
  buttonKey: 'button_5th' as const,
  styling,
})

/**
 * Separate from the other buttons, so that a layout can place it on its own and give it the first
 * focus. `hasPreferredFocus` is taken out first, which leaves exactly the shared configuration for
 * `buttonProps`.
 */
export const CollectionBackButton = ({
  hasPreferredFocus,
  ...config
}: ButtonConfig & { hasPreferredFocus?: boolean }) => (
  <config.Button
    {...buttonProps(config, 'arrow_left', 'back')}
    icon={faArrowLeft}
    hasPreferredFocus={hasPreferredFocus}
    onPress={leaveDetails}
  />
)

type Props = ButtonConfig & {
  collection: ContentItem
  /**
   * Only these two parts of the page's state are needed; the type follows the hook, so a change
   * there shows up here when types are checked.
   */
  page: Pick<ReturnType<typeof useCollectionPage>, 'favorite' | 'addToPlaylist'>
  downloadVariant?: DownloadButtonVariant
}

/**
 * The download button handles the whole collection in one batch and is rendered in each case. The
 * others depend on the page's state: the heart needs a connection and permission, the bookmark a
 * handler.
 */
export function CollectionButtons({ collection, page, downloadVariant, ...config }: Props) {
  const { connected } = useNetworkContext()
  // `addToPlaylist` is both the handler and the condition: if it is undefined, there is no button.
  const { favorite, addToPlaylist } = page
  // `config` keeps these three as well, because `buttonProps` reads the prefix and the styling
  // from it.
  const { Button, idPrefix, styling } = config
  return (
    <>
      <DownloadButton
        styling={styling}
        mediaCollection={collection}
        batchDownload
        variant={downloadVariant}
        buttonKey="button_5th"
        testIdPrefix={`${idPrefix}_download`}
        // The phone layout passes no variant, so the size of its download button is set here.
        style={downloadVariant ? undefined : { width: s(45), height: s(45) }}
      />
      {connected && favorite.isAllowed && (
        <Button
          {...buttonProps(config, 'heart', 'favorite')}
          icon={favorite.isFavorite ? faHeart : faHeartOutline}
          aria-pressed={favorite.isFavorite}
          onPress={favorite.toggle}
        />
      )}
      {addToPlaylist && (
        <Button {...buttonProps(config, 'playlist', 'add_to_playlist')} icon={faBookmark} onPress={addToPlaylist} />
      )}
    </>
  )
}
