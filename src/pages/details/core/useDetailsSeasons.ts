// Chooses the seasons that a series' page shows, and the selected one. `selectedSeasonIndex` is an index in
// `data.seasons`.
import { useCallback, useMemo, useState } from 'react'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { useFocusEffect } from '../../../base/app/routes/page'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { usePageState } from '../../../base/app/routes/usePageState'
import { contentStore } from '../../../base/app/stores/contentStore'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { continueWatchingEpisode } from '../../../services/content/playback/continueWatching'
import { findChildIndexByIdOrNumber } from '../../../services/content/playback/latestEntry'
import { filterPlayableSeasons, identitySeasonFilter } from '../../../services/content/playback/playableNow'
import { childList, lastChild } from '../../../services/content/playback/watchingEntries'
import type { DetailsItem, Episode, Season } from '../../../services/details/detailsItem'
import { watchingStatus } from '../../../services/profiles/lists/watchings'

const NONE: Season[] = []

export type DetailsSeasons = ReturnType<typeof useDetailsSeasons>

export function useDetailsSeasons(data: DetailsItem | undefined, screenName: string, seasonId?: string) {
  const series = screenName === ScreenNames.Seasons && data?._contentType === 'Series' ? data : undefined
  const seasons = series?.seasons ?? NONE
  const hasSeasons = seasons.length > 0
  const filter = useMemo(() => {
    const playable = filterPlayableSeasons(seasons)
    return playable.seasons.length > 0 ? playable : identitySeasonFilter(seasons)
  }, [seasons])

  // The viewer's pick is dropped when the progress in the series changes, unless the page was opened for one season.
  const progress = useProfileStore(() => (seasonId ? '' : progressFingerprint(series)))
  const [pick, setPick] = usePageState((): { index: number; progress: string } | undefined => undefined, 'season')
  const wanted = pick?.progress === progress ? pick.index : firstSeasonIndex(series, seasonId)
  const selectedSeasonIndex = filter.filteredIndexOf(wanted) >= 0 ? wanted : Math.max(filter.originalIndexOf(0), 0)
  const selectedSeason = seasons[selectedSeasonIndex]

  const onSelectSeason = useCallback(
    (index: number) => {
      storeSeason(index)
      setPick({ index, progress })
    },
    [progress, setPick],
  )

  // Other components select a season through the navigation state. A change with a new queue isn't a selection: an
  // episode has started.
  useFocusEffect(
    useCallback(() => {
      if (!selectedSeason) return
      storeSeason(selectedSeasonIndex)
      return contentStore.subscribe(({ seriesNav: now }, { seriesNav: before }) => {
        const isChoice = now.item === series && before.item === series && now.queue === before.queue
        const index = now.seasonCategoryIndex
        if (!isChoice || index === selectedSeasonIndex) return
        // The category menu may list seasons that `filter` leaves out. They can't be selected.
        if (filter.filteredIndexOf(index) < 0) storeSeason(selectedSeasonIndex)
        else setPick({ index, progress })
      })
    }, [series, filter, selectedSeason, selectedSeasonIndex, progress, setPick]),
  )

  const [focusedEpisode, setFocusedEpisode] = useState<Episode>()
  const [shownIndex, setShownIndex] = useState(selectedSeasonIndex)
  if (shownIndex !== selectedSeasonIndex) {
    setShownIndex(selectedSeasonIndex)
    setFocusedEpisode(undefined)
  }

  return useMemo(
    () => ({
      hasSeasons,
      visibleSeasons: filter.seasons,
      originalIndexOf: filter.originalIndexOf,
      filteredIndexOf: filter.filteredIndexOf,
      selectedSeasonIndex,
      selectedSeason,
      selectedSeasonHasEpisodes: Boolean(selectedSeason?.episodes?.length),
      selectedSeasonImage: selectedSeason?.images?.background,
      onSelectSeason,
      focusedEpisode,
      setFocusedEpisode,
    }),
    [hasSeasons, filter, selectedSeasonIndex, selectedSeason, onSelectSeason, focusedEpisode],
  )
}

const storeSeason = (seasonCategoryIndex: number) => getContentAdapter('Series').setNavState({ seasonCategoryIndex })

function firstSeasonIndex(series: DetailsItem | undefined, seasonId: string | undefined): number {
  if (!series) return 0
  if (seasonId) return Math.max(findChildIndexByIdOrNumber(series.seasons, { id: seasonId }), 0)
  return continueWatchingEpisode(series).seasonIndex
}

function progressFingerprint(series: DetailsItem | undefined): string {
  const entry = watchingStatus(series)
  const last = lastChild(entry)
  return last ? [childList(entry).length, last._id, last.position, last.duration].join(':') : ''
}
