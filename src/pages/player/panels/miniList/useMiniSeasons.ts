import { useState } from 'react'
import { contentStore } from '../../../../base/app/stores/contentStore'
import { useDeviceStore } from '../../../../base/app/stores/deviceStore'
import { filterPlayableSeasons, identitySeasonFilter } from '../../../../services/content/playback/playableNow'

/** Without a connection, seasons without playable episodes are left out, unless that would leave none. */
export function useMiniSeasons(hasSeasons: boolean) {
  const [{ item, seasonCategoryIndex }] = useState(() => contentStore.getState().seriesNav)
  const [chosen, choose] = useState(seasonCategoryIndex)
  useDeviceStore(state => state.isConnectedToNetwork)
  const all = (hasSeasons && item?.seasons) || []
  const playable = filterPlayableSeasons(all)
  const { seasons, filteredIndexOf, originalIndexOf } =
    playable.seasons.length > 0 ? playable : identitySeasonFilter(all)
  const selectedVisibleIndex = Math.max(0, filteredIndexOf(chosen))
  return {
    seasons,
    selectedVisibleIndex,
    selectedSeasonIndex: Math.max(0, originalIndexOf(selectedVisibleIndex)),
    selectVisible: (index: number) => choose(originalIndexOf(index)),
  }
}
