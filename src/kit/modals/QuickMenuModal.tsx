import { isPhone } from '../../base/app/device/platform'
import { s } from '../../base/app/layout/sizes'
import { useIsFeatureEnabled } from '../../base/app/operator/features'
import { getTranslation } from '../../base/app/texts/texts'
import { useFavoriteWatchlist } from '../../services/profiles/lists/useFavoriteWatchlist'
import { ModalButton } from '../components/buttons/ModalButton'
import { View } from '../focus/primitives'
import type { ModalStyle } from '../styles/globalStyles'
import { DialogTexts } from './DialogLayer'
import { ModalText } from './ModalText'
import { getModalButtonGap, getModalOuterPadding } from './spacing'

export type QuickMenuModalProps = {
  styling: ModalStyle
  onPressClose: () => void
  /** The item that the menu is about. */
  data: { _id: string; _contentType?: string }
}

/** Adds an item to the viewer's favourites or watchlist, or removes it from there. */
export function QuickMenuModal({ styling, onPressClose, data }: QuickMenuModalProps) {
  const [hasFavorites, hasWatchlist] = [useIsFeatureEnabled('favorites'), useIsFeatureEnabled('watchlist')]
  const { isFavorite, isInWatchlist, toggleFavorite, toggleWatchlist } = useFavoriteWatchlist(data)
  const button = (name: string, labelKey: string, change?: () => void) => (
    <ModalButton
      styling={styling}
      labelKey={labelKey}
      focusOptions={{ focusKey: `quickmenu-${name}` }}
      onPress={() => {
        change?.()
        onPressClose()
      }}
      testID={`modal_quickmenu_${name}_button`}
    />
  )
  return (
    <View
      testID="modal_quickmenu_view_container"
      style={{ margin: getModalOuterPadding(), gap: s(isPhone() ? 26 : 16) }}
    >
      <DialogTexts>
        <ModalText testID="modal_quickmenu_title_label" styling={styling} size="text-2xl">
          {getTranslation('quickmenu')}
        </ModalText>
      </DialogTexts>
      <View style={{ gap: getModalButtonGap() }}>
        {hasFavorites && button('favorite', isFavorite ? 'remove_from_favorite' : 'add_to_favorite', toggleFavorite)}
        {hasWatchlist &&
          button('watchlist', isInWatchlist ? 'remove_from_watchlist' : 'add_to_watchlist', toggleWatchlist)}
        {button('cancel', 'cancel')}
      </View>
    </View>
  )
}
