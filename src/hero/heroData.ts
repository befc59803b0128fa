import { fetchContentList, type ListedItem } from '../content/catalogue/contentLists'
import type { HeroDescriptor } from '../schemas/descriptor/hero'

/** The items of a hero. None is no failure. */
export async function getHeroData({ content }: Pick<HeroDescriptor, 'content'>): Promise<ListedItem[]> {
  if (content?.type !== 'Content List') return []
  return fetchContentList(content.list?.type ?? '', content.list?.list ?? '', { includeSubItems: true })
}
