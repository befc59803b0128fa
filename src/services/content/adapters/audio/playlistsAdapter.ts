// The adapter of the playlists that the operator publishes.
import type { AdapterUiConfig } from '../../../../base/app/items/adapterTypes'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { mustPayFor } from '../../../commerce/entitlements'
import { CollectionAdapter } from './collectionAdapter'
import { resolveSubItemIndex, shuffleArray } from './subItems'

type Entry = NonNullable<ContentItem['items']>[number]

class PlaylistsAdapter extends CollectionAdapter<'Playlists'> {
  readonly type = 'Playlists'
  readonly uiConfig: AdapterUiConfig = {
    ...this.baseUIConfig,
    top10TileShape: 'Square',
    top10ImageVariant: 'square',
    mixedTileShape: 'Square',
    ppvStorageKey: 'playlist',
    ppvDisplayName: 'playlist',
    audioSourcePrefix: 'playlist',
    audioImage: { itemFields: [], collectionFields: ['square'], defaultShape: 'square' },
    audioDetail: {
      buttons: ['playlist', 'play', 'download', 'info'],
      collectionActions: ['play', 'shuffle'],
      searchFields: ['title'],
      subtitleField: 'parent_name',
      sortModes: [],
      showProgress: false,
    },
  }

  protected select(playlist: ContentItem, subItems = playlist.items ?? []): void {
    this.setNavState({ item: playlist, subItems, itemList: [playlist], itemIndex: 0 })
  }

  // A playlist that must be paid for opens its details.
  protected override async start(playlist: ContentItem, mode: 'player' | 'mini'): Promise<void> {
    return mustPayFor(playlist) ? this.navigateToDetails(playlist) : super.start(playlist, mode)
  }

  setDirectPlayNav(playlist: ContentItem, entries = playlist.items ?? []): void {
    this.select(playlist, entries)
    this.setNavState({ subItemIndex: 0, subItem: entries[0] ?? null })
  }

  override playSubItem(entry: Entry | undefined, index: number): void {
    if (!entry) return
    const subItems = this.getNavState().item?.items ?? []
    this.setNavState({ subItems, subItemIndex: resolveSubItemIndex(subItems, entry, index), subItem: entry })
    this.open('player')
  }

  playShuffled(playlist: ContentItem): void {
    if (!playlist.items?.length) return
    this.setDirectPlayNav(playlist, shuffleArray(playlist.items))
    this.setNavState({ launchedShuffled: true })
    this.open('player')
  }
}

export const playlistsAdapter = new PlaylistsAdapter()
