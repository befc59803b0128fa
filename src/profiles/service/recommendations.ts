// What the profile's taste suggests. It isn't built yet: nothing is recommended, and no rail changes its place.
import type { ContentItem } from '../../schemas/contentItem'

/** Items of the genres and tags that the profile watches most. */
export const getRecommendedContentByType = (_contentType: string): ContentItem[] => []

/** Items that share a genre or a tag with this one. */
export const getWatchlistRecommendations = (_seed: { contentType: string; contentId: string }): ContentItem[] => []

/** Moves the rails of the types that the profile likes further up. */
export const applyRailAffinity = <Entry>(entries: Entry[]): Entry[] => entries
