import { findContentAdapter } from '../../../base/app/items/contentAdapters'
import { isFeatureEnabled } from '../../../base/app/operator/features'
import { profileStore } from '../../../base/app/stores/profileStore'
import type { ProfileData } from '../../../base/schemas/profiles'
import { submitProfileChangeDebounced } from '../documentSync'
import { isFavoriteMember } from '../sync/applyProfileChange'
import { createMembershipChange, type ItemRef } from '../sync/listedItem'

export function favoriteStatusIn(document: ProfileData | null | undefined, item: ItemRef | null | undefined): boolean {
  const adapter = findContentAdapter(item?._contentType)
  return adapter !== undefined && isFeatureEnabled('favorites') && isFavoriteMember(document, adapter, item?._id ?? '')
}

export const favoriteStatus = (item: ItemRef) => favoriteStatusIn(profileStore.getState().profileStripped, item)

/** Adds the item to the current profile's favourites, or removes it. */
export function manageFavorite({ item }: { item: ItemRef }): void {
  const adapter = findContentAdapter(item._contentType)
  if (!adapter || !item._id || !isFeatureEnabled('favorites')) return
  submitProfileChangeDebounced(createMembershipChange('favorite', adapter, item, !favoriteStatus(item)))
}
