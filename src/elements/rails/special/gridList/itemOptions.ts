// Header and actions of a card's options menu.
import { checkAgeRating } from '../../../../base/app/items/ageRating'
import { findContentAdapter, getContentAdapter, getSubItemAdapter } from '../../../../base/app/items/contentAdapters'
import { getCorrectStoragePrefix } from '../../../../base/app/items/storagePrefix'
import { s } from '../../../../base/app/layout/sizes'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import type { RailDescriptor } from '../../../../base/schemas/descriptor/rail'
import { isSubItemData } from '../../../../base/schemas/subItem'
import type { ItemActionsHeader } from '../../../../kit/modals/itemActions/itemActions'
import { lacksAccess } from '../../../../services/commerce/entitlements'
import type { ListedItem } from '../../../../services/content/catalogue/contentLists'
import { dropParentalApproval } from '../../../../services/player/parentalApproval'
import { kindForContentType, type SaveTarget } from '../../../../services/playlists/model'
import { buildGenreLine } from '../../../tiles/texts/genreLine'
import { storeSearch } from '../../press/openItem'

/** The title that decides whether the item is locked: for a song, its album. */
export function getGatedItem(item: ListedItem): ContentItem | undefined {
  if (!isSubItemData(item)) return item
  const parent = getSubItemAdapter(item._contentType).getParentRef(item)
  return parent ? getContentAdapter(parent._contentType).getFlatList().get(parent._id) : undefined
}

export function requiresParentalCode(item: ListedItem): boolean {
  const target = getGatedItem(item)
  return target !== undefined && checkAgeRating({ item: target, direct: true })
}

/** Undefined for an item that can't be added to a playlist. */
export function saveTargetOf(item: ListedItem): SaveTarget | undefined {
  if (!isSubItemData(item)) {
    return kindForContentType(item._contentType) && { type: item._contentType, id: item._id, all: true }
  }
  const parent = getSubItemAdapter(item._contentType).getParentRef(item)
  return parent && kindForContentType(parent._contentType)
    ? { type: parent._contentType, id: parent._id, subId: item._id }
    : undefined
}

export function openDetails(item: ListedItem, rail: RailDescriptor): void {
  storeSearch(rail)
  if (isSubItemData(item)) getSubItemAdapter(item._contentType).navigateToDetails(item)
  else findContentAdapter(item._contentType)?.navigateToDetails(item)
}

/** If the viewer has no access to the item, its details open. */
export function playOrOpenDetails(item: ListedItem, rail: RailDescriptor): void {
  const target = getGatedItem(item)
  if (target && lacksAccess(target)) {
    dropParentalApproval()
    openDetails(item, rail)
  } else {
    storeSearch(rail)
    play(item)
  }
}

function play(item: ListedItem): void {
  if (isSubItemData(item)) getSubItemAdapter(item._contentType).playFromCard(item)
  else findContentAdapter(item._contentType)?.play(item)
}

const IMAGE_WIDTH = 268

export function optionsHeaderOf(item: ListedItem, language: string): ItemActionsHeader {
  const { square, tile } = item.images ?? {}
  const image = { imageUrl: square || tile, contentType: item._contentType, width: s(IMAGE_WIDTH) }
  const blurred = { ...image, height: Math.round((image.width * 9) / 16), blur: true }
  return {
    title: item.name ?? '',
    subtitle: isSubItemData(item)
      ? getSubItemAdapter(item._contentType).getSubtitle(item)
      : buildGenreLine(item.genres, language),
    imageUri: image.imageUrl ? getCorrectStoragePrefix(image) : undefined,
    imageBlurUri: !square && tile ? getCorrectStoragePrefix(blurred) : undefined,
    imageShape: square ? 'square' : 'widescreen',
  }
}
