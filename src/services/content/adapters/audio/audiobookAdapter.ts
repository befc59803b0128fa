import type { AdapterUiConfig } from '../../../../base/app/items/adapterTypes'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { findCategorySiblings } from '../../catalogue/itemIndexes'
import { CollectionAdapter } from './collectionAdapter'
import { resolveSubItemIndex } from './subItems'

type Chapter = NonNullable<ContentItem['chapters']>[number]

export class AudiobookAdapter extends CollectionAdapter<'Audiobooks'> {
  readonly type = 'Audiobooks'
  readonly uiConfig: AdapterUiConfig = {
    ...this.baseUIConfig,
    mixedTileShape: 'Rectangle',
    ppvDisplayName: 'Audiobook',
    audioSourcePrefix: 'audiobook',
    audioImage: { itemFields: [], collectionFields: ['poster', 'square'], defaultShape: 'poster' },
    audioDetail: {
      buttons: ['download', 'playlist', 'play'],
      collectionActions: ['play'],
      searchFields: ['title', 'description'],
      sortModes: ['title-asc', 'title-desc'],
      showProgress: true,
    },
  }

  protected select(book: ContentItem): void {
    const siblings = findCategorySiblings(this.type, book._id)
    this.setNavState({ item: book, ...(siblings ?? { categoryIndex: -1, itemIndex: -1, itemList: [] }) })
  }

  // Opens the details, where the listener chooses a chapter.
  override play(book: ContentItem): void {
    this.navigateToDetails(book)
  }

  setDirectPlayNav(book: ContentItem): void {
    this.select(book)
    this.setNavState({ subItems: book.chapters, subItemIndex: 0, subItem: book.chapters?.[0] })
  }

  override playSubItem(chapter: Chapter | undefined, index: number): void {
    if (!chapter) return
    const subItemIndex = resolveSubItemIndex(this.getNavState().item?.chapters, chapter, index)
    this.setNavState({ subItem: chapter, subItemIndex })
    this.open('player')
  }
}
