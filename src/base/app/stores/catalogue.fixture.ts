import type { ContentTypeName } from '../../schemas/contentItem'
import { normalizeContentItem } from '../../schemas/normalizeContentItem'
import { CONTENT_TYPE_CONFIG } from '../items/contentTypes'
import type { Category } from './catalogueIngest'
import { contentStore } from './contentStore'

type CategoryWithItems = Partial<Category> & { items: readonly { _id: string; [key: string]: unknown }[] }

/** Replaces a type's categories, and adds their items to the catalogue. */
export function setCategories(type: ContentTypeName, categories: readonly CategoryWithItems[]): void {
  const { bundleKey, flatListKey } = CONTENT_TYPE_CONFIG[type]
  const { bundles, [flatListKey]: known } = contentStore.getState()
  const items = categories.flatMap(category => category.items).filter(item => known.get(item._id) !== item)
  const added = items.map(item => [item._id, normalizeContentItem({ ...item, _contentType: type }, type)] as const)
  const converted = categories.map(({ items, ...rest }) => ({ ...rest, itemsInCategory: items.map(({ _id }) => _id) }))
  contentStore.setState({
    bundles: { ...bundles, [bundleKey]: { categories: converted } },
    [flatListKey]: new Map([...known, ...added]),
  })
}
