// The logic that both layouts of a collection's page share.
import { type ReactNode, useMemo, useState } from 'react'
import { checkAgeRating } from '../../../../base/app/items/ageRating'
import { getContentAdapter } from '../../../../base/app/items/contentAdapters'
import { useIsFeatureEnabled } from '../../../../base/app/operator/features'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { passGates } from '../../../../elements/commerce/passGates'
import { usePressGates } from '../../../../elements/commerce/usePressGates'
import { type SaveTarget, SaveToPlaylistModal } from '../../../../elements/playlists/dialogs'
import { applyTitleToNavState } from '../../../../services/details/titleNavState'
import { downloadKeyForItem, isOfflineAndNotCached } from '../../../../services/downloads/cachedItems'
import { useFavoriteWatchlist } from '../../../../services/profiles/lists/useFavoriteWatchlist'
import type { DetailsStyling } from '../../../details/rows/rowProps'
import { attachResumeProgress, resumeProgressById, useAudioItemList } from '../list/audioList'
import { AudioRowOptions } from '../options/AudioRowOptions'
import { buildAudioRowSavePayload, type CollectionUnit, previewConfig } from '../options/rowOptions'
import { canShowCollectionPlay, canShowCollectionShuffle, shuffleCollection } from '../play/collectionPlay'
import { isCollectionShuffleActive, useNowPlayingCollection } from '../play/nowPlayingCollection'
import { CollectionRow, type CollectionRowItem, type SharedCollectionRowProps } from './CollectionRow'
import { getAudioUnits, unitNumbers } from './collectionFacts'
import type { CollectionCell } from './LandscapeCollection'

type Inputs = {
  collection: ContentItem
  screenName: string
  styling: DetailsStyling
  isPreview?: boolean
  /**
   * Called by `onTrailer`, either directly or as the callback of the request for the code.
   */
  playTrailer: (address: string) => void
}

/**
 * Defined once, because a new empty array in each render would change the dependencies of
 * `renderRow` every time.
 */
const NO_UNITS: readonly CollectionUnit[] = []
const BY_TITLE = ['title']

/**
 * Holds the query, the sort mode, the selected row and the save target. The units are filtered and
 * sorted first, and then get their resume progress to become the rows. The caller must render
 * `dialogs`, since the gates, the row options and the save dialog appear only there.
 */
export function useCollectionPage({ collection, screenName, styling, isPreview = false, playTrailer }: Inputs) {
  const adapter = getContentAdapter(screenName)
  const { audioDetail } = adapter.uiConfig
  // A preview gets a config derived from the collection. Memoized because `renderRow` depends on
  // it, and a new object would re-render the rows.
  const config = useMemo(
    () => (isPreview && audioDetail ? previewConfig(audioDetail, collection) : audioDetail),
    [audioDetail, collection, isPreview],
  )
  const units = getAudioUnits(collection) ?? NO_UNITS
  const [query, setQuery] = useState('')
  // The first sort mode is only the initial value, so a later change of the config doesn't reset
  // the viewer's choice. `onPlay` compares with that same mode to recognise the default order.
  const [sort, setSort] = useState(config?.sortModes[0])
  const { searchFields = BY_TITLE, sortField } = config ?? {}
  const matchingUnits = useAudioItemList(units, { query, searchFields, sort, sortField })
  const { watchlistEntry, isFavorite, toggleFavorite } = useFavoriteWatchlist(collection)
  const rows: CollectionRowItem[] = useMemo(
    () => attachResumeProgress(matchingUnits, resumeProgressById(watchlistEntry)),
    [matchingUnits, watchlistEntry],
  )

  const { gates, dialog } = usePressGates()
  // The index is kept with the item because `playUnit` needs both when play is chosen in the
  // options.
  const [selected, setSelected] = useState<{ item: CollectionRowItem; index: number }>()
  const [saveTarget, setSaveTarget] = useState<SaveTarget>()
  const [hasFavorites, hasPlaylists] = [useIsFeatureEnabled('favorites'), useIsFeatureEnabled('playlists')]
  // The progress of units is part of the watchlist, and isn't shown if the watchlist is disabled.
  const showsProgress = useIsFeatureEnabled('watchlist')

  const player = useMemo(() => {
    // The common way into playback for single units and shuffle. Nothing is written to the
    // navigation state or played until the gates call back, and in a preview nothing happens at
    // all.
    function start(play: () => void): void {
      if (isPreview) return
      passGates({ sequence: 'collectionPage', gates, item: collection, type: screenName }, () => {
        // Writes the collection to the navigation state, from which the player reads it.
        applyTitleToNavState(screenName, { data: collection })
        play()
      })
    }
    return {
      playUnit(row: CollectionRowItem, index: number): void {
        // Checked before the gates, so that the viewer isn't led through them for a unit that
        // can't be played offline.
        if (isOfflineAndNotCached(downloadKeyForItem(row))) return
        // Looked up by id so that the adapter gets the collection's own unit and not the row,
        // which also carries resume progress. The index is passed on as the caller gave it.
        const unit = getAudioUnits(collection)?.find(({ _id }) => _id === row._id)
        start(() => adapter.playSubItem(unit, index))
      },
      shuffle: () => start(() => shuffleCollection(collection)),
    }
  }, [adapter, collection, screenName, isPreview, gates])

  // One function and one context serve all rows. The query and the sort mode aren't dependencies,
  // so typing in the search doesn't rebuild them. The numbers are made from all units and not from
  // the matching ones, so filtering doesn't renumber the rows.
  const renderRow = useMemo(() => {
    const context: SharedCollectionRowProps = {
      collection,
      config,
      screenName,
      styling,
      numbers: unitNumbers(screenName, units),
      showsProgress,
      onPlay: player.playUnit,
      // Only stores the row. The options open because `dialogs` is rendered again with a
      // selection, and closing them clears it.
      onOptions: (item, index) => setSelected({ item, index }),
      onAddToPlaylist: item => setSaveTarget(buildAudioRowSavePayload(item, collection)),
    }
    return ({ item, index, initialFocusToken }: CollectionCell<CollectionRowItem>) => (
      <CollectionRow {...{ item, index, initialFocusToken, context }} />
    )
  }, [collection, config, screenName, styling, units, showsProgress, player])

  // Trailers are free, but may need the parental code.
  const onTrailer = (address: string) =>
    checkAgeRating({ item: collection, fromDetails: true })
      ? gates.askCode(() => playTrailer(address), collection)
      : playTrailer(address)

  // Decides whether the options offer play at all. `playUnit` repeats both checks when it is
  // pressed, as the connection may have changed by then.
  const canPlaySelected = selected && !isPreview && !isOfflineAndNotCached(downloadKeyForItem(selected.item))
  const dialogs: ReactNode = (
    <>
      {dialog}
      {saveTarget && <SaveToPlaylistModal payload={saveTarget} onPressClose={() => setSaveTarget(undefined)} />}
      {selected && (
        <AudioRowOptions
          item={selected.item}
          collection={collection}
          config={config}
          type={screenName}
          onPlay={canPlaySelected ? () => player.playUnit(selected.item, selected.index) : undefined}
          onTrailer={onTrailer}
          onClose={() => setSelected(undefined)}
        />
      )}
    </>
  )

  const nowPlaying = useNowPlayingCollection()
  const { _id: id, _contentType: type } = collection
  // `header` is falsy in a preview or without a config, and the wide page then leaves out the
  // search. `showPlay` counts all units and not the matching rows, so a search without results
  // doesn't hide the button.
  return {
    rows,
    renderRow,
    dialogs,
    header: config && !isPreview && { query, sort, config, styling, onChangeQuery: setQuery, onChangeSort: setSort },
    query,
    actions: {
      styling,
      showPlay: !isPreview && canShowCollectionPlay(config?.collectionActions, units.length),
      showShuffle: !isPreview && canShowCollectionShuffle(config?.collectionActions, collection),
      shuffleActive: (type === 'Albums' || type === 'Playlists') && isCollectionShuffleActive(nowPlaying, type, id),
      onPlay() {
        // By default, the rows of an audiobook are sorted by title, but playback follows the order of the book.
        const isUnsortedBook = type === 'Audiobooks' && !query && sort === config?.sortModes[0]
        // With a query or another sort mode, a book is played in the order of the rows on the
        // page, like other collections.
        const list = isUnsortedBook ? units : rows
        // Online this is 0. Offline, if the third entry is the first one downloaded, it is 2. If
        // nothing can be played it is -1, for which the list has no entry, so the press does
        // nothing.
        const first = list.findIndex(unit => !isOfflineAndNotCached(downloadKeyForItem(unit)))
        if (list[first]) player.playUnit(list[first], first)
      },
      onShuffle: player.shuffle,
    },
    favorite: { isAllowed: hasFavorites, isFavorite, toggle: toggleFavorite },
    /** Undefined if viewers' playlists are disabled, or if the collection is a playlist itself. */
    addToPlaylist:
      hasPlaylists && type !== 'Playlists' ? () => setSaveTarget({ type, id, all: true } as SaveTarget) : undefined,
  }
}
