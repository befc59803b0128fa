import type { AdapterUiConfig, ItemWithLatestEntry, PressTarget } from '../../../../base/app/items/adapterTypes'
import { Navigation } from '../../../../base/app/routes/navigation'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { getLatestEntry } from '../../playback/latestEntry'
import { beginMiniPlayerPress } from '../../playback/miniPlayerPress'
import { createVisibilityFilter } from '../../visibleItems'
import { CollectionAdapter } from './collectionAdapter'
import { resolveSubItemIndex, shuffleArray } from './subItems'

type Song = NonNullable<ContentItem['songs']>[number]

// An album that isn't in the list is returned as the only one.
function resolveAlbumSiblings(albums: ContentItem[], album: ContentItem) {
  const itemIndex = albums.findIndex(({ _id }) => _id === album._id)
  return itemIndex >= 0 ? { itemList: albums, itemIndex } : { itemList: [album], itemIndex: 0 }
}

class AlbumAdapter extends CollectionAdapter<'Albums'> {
  readonly type = 'Albums'
  readonly uiConfig: AdapterUiConfig = {
    ...this.baseUIConfig,
    top10TileShape: 'Square',
    top10ImageVariant: 'square',
    mixedTileShape: 'Square',
    ppvStorageKey: 'music',
    ppvDisplayName: 'Album',
    audioSourcePrefix: 'album',
    audioImage: { itemFields: ['square'], collectionFields: ['square'], defaultShape: 'square' },
    audioDetail: {
      buttons: ['download', 'playlist', 'play'],
      collectionActions: ['play', 'shuffle'],
      searchFields: ['title', 'producer', 'writer'],
      sortModes: [],
      showProgress: false,
    },
  }

  albumSiblings(album: ContentItem) {
    const albums = this.getHydratedBundles().categories[this.getNavState().categoryIndex]?.items ?? []
    return resolveAlbumSiblings(albums.filter(createVisibilityFilter()), album)
  }

  protected select(album: ContentItem): void {
    this.setNavState({ item: album, subItems: album.songs, ...this.albumSiblings(album) })
  }

  setDirectPlayNav(album: ContentItem): void {
    this.select(album)
    this.setNavState({ subItemIndex: 0, subItem: album.songs?.[0] })
  }

  // Sets the list of albums again, because another category may have been opened since the album was selected.
  setSongNav(song: Song, index: number): void {
    const { item } = this.getNavState()
    const subItemIndex = resolveSubItemIndex(item?.songs, song, index)
    this.setNavState({ ...(item && this.albumSiblings(item)), subItems: item?.songs, subItemIndex, subItem: song })
  }

  override playSubItem(song: Song | undefined, index: number): void {
    if (!song) return
    this.setSongNav(song, index)
    this.open('player')
  }

  playShuffled(album: ContentItem): void {
    if (!album.songs?.length) return
    const subItems = shuffleArray(album.songs)
    this.select(album)
    this.setNavState({ subItems, subItemIndex: 0, subItem: subItems[0], launchedShuffled: true })
    this.open('player')
  }

  // If the album doesn't have the requested song, the first one plays.
  async playSongFromCard(albumId: string, songId: string): Promise<void> {
    const album = await this.fetchForPress(albumId)
    if (album === 'overtaken' || !album?.songs?.length) return
    const index = resolveSubItemIndex(album.songs, { _id: songId })
    this.select(album)
    this.playSubItem(album.songs[index], index)
  }

  override async navigateToLatest(item: ItemWithLatestEntry, target: PressTarget) {
    beginMiniPlayerPress()
    const songId = getLatestEntry(item)?._id
    const album = songId ? await this.fetchForPress(item._id, target === 'mini', songId) : undefined
    if (album === 'overtaken') return
    const song = album?.songs?.find(({ _id }) => _id === songId)
    if (!album || !song) return this.navigateToDetails(item)
    this.select(album)
    if (target === 'details') return Navigation.push(this.detailsRoute, { contentId: album._id, episodeId: songId })
    this.setSongNav(song, 0)
    this.open(target)
  }
}

export const albumAdapter = new AlbumAdapter()
