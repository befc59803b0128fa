import type { ContentItem } from '../../schemas/contentItem'
import type { RailDescriptor } from '../../schemas/descriptor/rail'

/** What a rail of search results shows; nothing for any other rail. Search isn't built yet, so none shows anything. */
export const useSearch = (_rail: { railType: string; styling: RailDescriptor }): readonly ContentItem[] | undefined =>
  undefined
