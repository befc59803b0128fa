// What both layouts of a collection's page stand on: its rows as searched and sorted, the gates before anything plays,
// and the dialogs.
import { type ReactNode, useMemo, useState } from 'react'
import { checkAgeRating } from '../../../app/items/ageRating'
import { getContentAdapter } from '../../../app/items/contentAdapters'
import { useIsFeatureEnabled } from '../../../app/operator/features'
import { passGates } from '../../../commerce/passGates'
import { usePressGates } from '../../../commerce/usePressGates'
import type { DetailsStyling } from '../../../details/rows/rowProps'
import { applyTitleToNavState } from '../../../details/service/titleNavState'
import { downloadKeyForItem, isOfflineAndNotCached } from '../../../downloads/service/cachedItems'
import { type SaveTarget, SaveToPlaylistModal } from '../../../playlists/dialogs'
import { useFavoriteWatchlist } from '../../../profiles/service/lists/useFavoriteWatchlist'
import type { ContentItem } from '../../../schemas/contentItem'
import { attachResumeProgress, resumeProgressOf, useAudioItemList } from '../list/audioList'
import { AudioRowOptions } from '../options/AudioRowOptions'
import { buildAudioRowSavePayload, type CollectionUnit, previewConfig } from '../options/rowOptions'
import { canShowCollectionPlay, canShowCollectionShuffle, shuffleCollection } from '../play/collectionPlay'
import { isCollectionShuffleActive, useNowPlayingCollection } from '../play/nowPlayingCollection'
import type { CollectionRowItem, SharedCollectionRowProps } from './CollectionRow'
import { getAudioUnits, unitNumbers } from './collectionFacts'

type Inputs = {
  collection: ContentItem
  screenName: string
  styling: DetailsStyling
  /** It is only shown, and nothing on it plays. */
  isPreview?: boolean
  playTrailer: (address: string) => void
}

/**
 * One shared array, so that `units` stays the same between renders. A new empty array each time
 * would make `rowContext` anew with every render.
 */
const NO_UNITS: readonly CollectionUnit[] = []
/**
 * Stands in where the config names no search fields, and is shared for the same reason.
 */
const BY_TITLE = ['title']

/**
 * The rows come about in three steps: the units of the collection are searched and sorted, then
 * given their resume progress. Playing a row and shuffling both go through `start`, which stops in
 * a preview, passes the gates, sets the title and only then plays. The layout has to render
 * `dialogs`, or the gates, the row options and the choice of a playlist have nowhere to appear.
 */
export function useCollectionPage({ collection, screenName, styling, isPreview = false, playTrailer }: Inputs) {
  const adapter = getContentAdapter(screenName)
  const { audioDetail } = adapter.uiConfig
  // Stays undefined where the adapter has no `audioDetail`; the page then has no header and no
  // sort order, and searches by title.
  const config = useMemo(
    () => (isPreview && audioDetail ? previewConfig(audioDetail, collection) : audioDetail),
    [audioDetail, collection, isPreview],
  )
  const units = getAudioUnits(collection) ?? NO_UNITS
  const [query, setQuery] = useState('')
  // The first mode is the one the page opens with. It is read once, so a later config does not
  // reset the order, and `onPlay` compares with it.
  const [sort, setSort] = useState(config?.sortModes[0])
  const { searchFields = BY_TITLE, sortField } = config ?? {}
  const found = useAudioItemList(units, { query, searchFields, sort, sortField })
  const { watchlistEntry, isFavorite, toggleFavorite } = useFavoriteWatchlist(collection)
  // Progress is added after searching and sorting, so neither can depend on what was heard.
  const rows: CollectionRowItem[] = useMemo(
    () => attachResumeProgress(found, resumeProgressOf(watchlistEntry)),
    [found, watchlistEntry],
  )

  const { gates, dialog } = usePressGates()
  // The position is kept beside the row because `playUnit` needs both when Play is chosen in the
  // options.
  const [chosen, setChosen] = useState<{ item: CollectionRowItem; index: number }>()
  const [saving, setSaving] = useState<SaveTarget>()
  const [hasFavorites, hasPlaylists] = [useIsFeatureEnabled('favorites'), useIsFeatureEnabled('playlists')]
  // What was heard stands in the watchlist, and only there.
  const showsProgress = useIsFeatureEnabled('watchlist')

  // Memoised because `rowContext` depends on it: a new player means new props for the rows.
  const player = useMemo(() => {
    function start(play: () => void): void {
      if (isPreview) return
      // What follows the gates is handed over as a callback, since a gate may have to wait for the
      // viewer. Code after this call cannot count on playback having begun.
      passGates({ place: 'collectionPage', gates, item: collection, type: screenName }, () => {
        // Another collection of its kind may have been in front, or play on meanwhile.
        applyTitleToNavState(screenName, { data: collection })
        play()
      })
    }
    return {
      playUnit(row: CollectionRowItem, index: number): void {
        // Checked before the gates, so nobody is asked for a code for something that cannot play
        // offline.
        if (isOfflineAndNotCached(downloadKeyForItem(row))) return
        // A row has been through `attachResumeProgress`, so the unit itself is looked up by `_id`.
        // `index` is the position in the list the row was taken from: after a search the seventh
        // chapter may come with 0. It must not be used to find the unit in the collection.
        const unit = getAudioUnits(collection)?.find(({ _id }) => _id === row._id)
        start(() => adapter.playSubItem(unit, index))
      },
      shuffle: () => start(() => shuffleCollection(collection)),
    }
  }, [adapter, collection, screenName, isPreview, gates])

  // Neither the search text nor the open dialog is among the dependencies, so typing or opening
  // the options does not by itself give the rows a new object.
  const rowContext = useMemo(
    (): SharedCollectionRowProps => ({
      collection,
      config,
      screenName,
      styling,
      numbers: unitNumbers(screenName, units),
      showsProgress,
      onPlay: player.playUnit,
      onOptions: (item, index) => setChosen({ item, index }),
      onAddToPlaylist: item => setSaving(buildAudioRowSavePayload(item, collection)),
    }),
    [collection, config, screenName, styling, units, showsProgress, player],
  )

  // A trailer is free to everybody, but asks for the code.
  const onTrailer = (address: string) =>
    checkAgeRating({ item: collection, fromDetails: true })
      ? gates.askCode(() => playTrailer(address), collection)
      : playTrailer(address)

  // Worked out again with each render. When it does not hold, the options get no `onPlay` at all.
  const canPlayChosen = chosen && !isPreview && !isOfflineAndNotCached(downloadKeyForItem(chosen.item))
  const dialogs: ReactNode = (
    <>
      {dialog}
      {saving && <SaveToPlaylistModal payload={saving} onPressClose={() => setSaving(undefined)} />}
      {chosen && (
        <AudioRowOptions
          item={chosen.item}
          collection={collection}
          config={config}
          type={screenName}
          onPlay={canPlayChosen ? () => player.playUnit(chosen.item, chosen.index) : undefined}
          onTrailer={onTrailer}
          onClose={() => setChosen(undefined)}
        />
      )}
    </>
  )

  // Only albums and playlists use this, but a hook has to be called in every render, whatever the
  // type.
  const nowPlaying = useNowPlayingCollection()
  const { _id: id, _contentType: type } = collection
  return {
    rows,
    rowContext,
    dialogs,
    header: config && !isPreview && { query, sort, config, styling, onChangeQuery: setQuery, onChangeSort: setSort },
    query,
    actions: {
      styling,
      showPlay: !isPreview && canShowCollectionPlay(config?.collectionActions, units.length),
      showShuffle: !isPreview && canShowCollectionShuffle(config?.collectionActions, collection),
      shuffleActive: (type === 'Albums' || type === 'Playlists') && isCollectionShuffleActive(nowPlaying, type, id),
      onPlay() {
        // A book is listed from A to Z until the viewer chooses, and still begins with its first chapter.
        const isBookAsOpened = type === 'Audiobooks' && !query && sort === config?.sortModes[0]
        // With chapters "Zero" and "Alpha" in that order, an untouched page begins with "Zero",
        // and a search begins with the first row found. Choosing the first sort mode again counts
        // as untouched.
        const list = isBookAsOpened ? units : rows
        // Offline, this skips to the first unit that is downloaded: if only the third is, `first`
        // is 2. If none is, it is -1, `list[-1]` is undefined and the press does nothing.
        const first = list.findIndex(unit => !isOfflineAndNotCached(downloadKeyForItem(unit)))
        if (list[first]) player.playUnit(list[first], first)
      },
      onShuffle: player.shuffle,
    },
    favorite: { isAllowed: hasFavorites, isFavorite, toggle: toggleFavorite },
    /** Nothing where the viewer keeps no playlists, and for a playlist itself. */
    addToPlaylist:
      hasPlaylists && type !== 'Playlists' ? () => setSaving({ type, id, all: true } as SaveTarget) : undefined,
  }
}
