// The hero's buttons for rental, trailer, favourites and watchlist.
import { faHeart as faHeartOutline } from '@fortawesome/free-regular-svg-icons/faHeart'
import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck'
import { faClapperboard } from '@fortawesome/free-solid-svg-icons/faClapperboard'
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'
import { faPlus } from '@fortawesome/free-solid-svg-icons/faPlus'
import { getSubItemAdapter } from '../../../base/app/items/contentAdapters'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useIsFeatureEnabled } from '../../../base/app/operator/features'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { getTranslation } from '../../../base/app/texts/texts'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { isSubItemData } from '../../../base/schemas/subItem'
import { HeroButton } from '../../../kit/components/buttons/HeroButton'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { getGlobalStyles } from '../../../kit/styles/globalStyles'
import { payperviewStatus } from '../../../services/commerce/entitlements'
import { isPpvGated } from '../../../services/commerce/pricing'
import { remainingAccess, remainingAccessText } from '../../../services/commerce/remainingAccess'
import type { ListedItem } from '../../../services/content/catalogue/contentLists'
import { resolveTrailerSource, type Streams } from '../../../services/player/addresses/platformStream'
import { useFavoriteWatchlist } from '../../../services/profiles/lists/useFavoriteWatchlist'
import type { ItemRef } from '../../../services/profiles/sync/listedItem'
import type { HeroStyling } from '../items/heroStyling'

type Props<Item> = { item: Item; styling: HeroStyling; focusKeySuffix: string }
type Purchase = { onPressPurchase: (item: ContentItem) => void }
type Trailer = { onPressTrailer: (item: ContentItem) => void }

export function CommonActions({
  item,
  onPressPurchase,
  onPressTrailer,
  ...row
}: Props<ListedItem> & Purchase & Trailer) {
  // Favourites and the watchlist hold the series of an episode, not the episode itself.
  const listedItem = isSubItemData(item) ? getSubItemAdapter(item._contentType).getParentRef(item) : item
  return (
    <>
      {!isSubItemData(item) && <Rental {...row} item={item} onPressPurchase={onPressPurchase} />}
      {!isSubItemData(item) && <TrailerButton {...row} item={item} onPressTrailer={onPressTrailer} />}
      {listedItem && <ListButtons {...row} item={listedItem} />}
    </>
  )
}

function TrailerButton({ item, styling, focusKeySuffix, onPressTrailer }: Props<ContentItem> & Trailer) {
  if (!resolveTrailerSource(item.streams as Streams | undefined)) return null
  return (
    <HeroButton
      variant="icon-secondary"
      icon={faClapperboard}
      accessibilityLabel={getTranslation('accessibility_watch_trailer')}
      styling={styling}
      focusOptions={{ focusKey: `trailer${focusKeySuffix}` }}
      onPress={() => onPressTrailer(item)}
    />
  )
}

function ListButtons({ item, styling, focusKeySuffix }: Props<ItemRef>) {
  const [hasFavorites, hasWatchlist] = [useIsFeatureEnabled('favorites'), useIsFeatureEnabled('watchlist')]
  const { isFavorite, isInWatchlist, toggleFavorite, toggleWatchlist } = useFavoriteWatchlist(item)
  return (
    <>
      {hasFavorites && (
        <HeroButton
          testID="helpers_landscape_button_action_favorite"
          variant="icon-secondary"
          icon={isFavorite ? faHeart : faHeartOutline}
          accessibilityLabel={getTranslation('favorite')}
          aria-pressed={isFavorite}
          styling={styling}
          focusOptions={{ focusKey: `favorites${focusKeySuffix}` }}
          onPress={toggleFavorite}
        />
      )}
      {hasWatchlist && (
        <HeroButton
          variant="icon-secondary"
          icon={isInWatchlist ? faCheck : faPlus}
          accessibilityLabel={getTranslation('watchlist')}
          aria-pressed={isInWatchlist}
          styling={styling}
          focusOptions={{ focusKey: `watchlist${focusKeySuffix}` }}
          onPress={toggleWatchlist}
        />
      )}
    </>
  )
}

function rentalLabel(item: ContentItem): string | undefined {
  const access = payperviewStatus(item._contentType, item._id)
  if (!isPpvGated(item) || !access.isPayPerView) return undefined
  return remainingAccessText(remainingAccess(access.timePayPerViewStart, access.timePayPerViewEnd))
}

function Rental({ item, styling, focusKeySuffix, onPressPurchase }: Props<ContentItem> & Purchase) {
  const label = useProfileStore(() => rentalLabel(item))
  if (!label) return null
  const { getPressable, getPressableText } = getGlobalStyles()
  const button = styling.components?.button?._id
  return (
    <>
      <HeroButton
        variant="primary"
        text="purchase_option"
        styling={styling}
        focusOptions={{ focusKey: `purchase_option${focusKeySuffix}` }}
        onPress={() => onPressPurchase(item)}
      />
      <View
        testID={`helpers_landscape_button_row_${item._contentType}_view_container_2`}
        style={[
          getPressable(button),
          { justifyContent: 'center', height: s(35), marginRight: s(7), paddingHorizontal: s(15), borderRadius: 100 },
        ]}
      >
        <Text
          testID={`helpers_landscape_${item._contentType}_payperview_button_row_text_label`}
          style={{ color: getPressableText(button).color, fontSize: getFontSize('text-base') }}
        >
          {label}
        </Text>
      </View>
    </>
  )
}
