// The state from which the landscape and the portrait player render.
import { useEffect, useMemo, useState } from 'react'
import { Event } from '../../../base/app/event'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { audioStore } from '../../../services/audio/audioStore'
import { getAudioTypeConfig } from '../../../services/audio/typeConfig'
import type { AudioPlayerType } from '../../../services/audio/types'
import { createVisibilityFilter } from '../../../services/content/visibleItems'
import { usePlayerInset } from '../../player/controls/playerInset'
import { nowPlayingCollectionItem, nowPlayingDownloadItem } from './nowPlayingData'
import { type AudioUIOptions, useAudioLikeUI } from './useAudioLikeUI'
import { useNowPlaying } from './useNowPlaying'

const OFFER_SECONDS = 10

/** The other albums, podcasts or audiobooks of the category that the profile may see. */
function moreItemsOf(type: AudioPlayerType | undefined, id: string | undefined, categoryIndex = 0): ContentItem[] {
  if (type !== 'Albums' && type !== 'Podcasts' && type !== 'Audiobook') return []
  const { contentType } = getAudioTypeConfig(type)
  const items = getContentAdapter(contentType).getHydratedBundles().categories[categoryIndex]?.items ?? []
  const isVisible = createVisibilityFilter()
  return items
    .filter(one => one._id !== id && isVisible(one))
    .map(one => ({ ...one, _contentType: contentType }) as ContentItem)
}

/** Offers the next episode during the last seconds of an episode, unless the caller hides the offer. */
export function useNextEpisodeOffer(isPossible: boolean) {
  const [phase, setPhase] = useState<'early' | 'offered' | 'over'>('early')
  useEffect(() => {
    if (!isPossible) return
    let wasNearEnd = false
    const stop = Event.subscribe('onAudioPlayerTimeUpdate', seconds => {
      const { duration } = audioStore.getState()
      const isNearEnd = duration > 0 && seconds >= duration - OFFER_SECONDS
      if (isNearEnd !== wasNearEnd) setPhase(isNearEnd ? 'offered' : 'early')
      wasNearEnd = isNearEnd
    })
    return () => {
      stop()
      setPhase('early')
    }
  }, [isPossible])
  return { showNextEpisodeOverlay: phase === 'offered', hideNextEpisodeOverlay: () => setPhase('over') }
}

export function useAudioUI({ orientation, requestLeave }: AudioUIOptions) {
  const { audioType, contentState, data, hasVideo } = useNowPlaying()
  const sharedValues = useMemo(
    () => ({
      data,
      favoriteItem: nowPlayingCollectionItem(audioType, contentState),
      ...nowPlayingDownloadItem(audioType, contentState),
    }),
    [audioType, contentState, data],
  )
  const ui = useAudioLikeUI({ orientation, requestLeave, hasVideo })
  const offer = useNextEpisodeOffer(audioType === 'Podcasts' && ui.hasNext)
  if (offer.showNextEpisodeOverlay && ui.panel === 'episodes') ui.setPanel(undefined)
  const { item, categoryIndex } = contentState ?? {}
  const moreData = useMemo(
    () => (orientation === 'portrait' ? moreItemsOf(audioType, item?._id, categoryIndex) : []),
    [orientation, audioType, item?._id, categoryIndex],
  )
  const horizontalMargin = usePlayerInset()
  return { ...ui, ...offer, hasVideo, audioType, contentState, sharedValues, moreData, horizontalMargin, requestLeave }
}

export type AudioUIState = ReturnType<typeof useAudioUI>
