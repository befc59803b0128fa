import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { getEpisodeResumeProgress } from '../../../services/content/adapters/audio/podcastEpisode'
import { usePageEpisode } from '../../../services/details/pageEpisode'
import { resumePosition } from '../../../services/player/titles/titleProgress'
import { watchedPercentage, watchingStatus } from '../../../services/profiles/lists/watchings'
import { useProgressCalc } from '../../../services/profiles/progress/useProgressCalc'
import type { DetailsSubject } from './rowProps'

/** Like `useProgressCalc`, but also for podcast episodes. */
export function useShownProgress({ item, type }: DetailsSubject) {
  const titleProgress = useProgressCalc({ itemId: item._id, type, program: item.program })
  const episodeProgress = usePodcastEpisodeProgress()
  return type === ScreenNames.Podcast_Episode ? episodeProgress : titleProgress
}

function usePodcastEpisodeProgress() {
  const { show, episode } = usePageEpisode() ?? {}
  const entry = useProfileStore(() => show && watchingStatus({ _id: show._id, _contentType: 'Podcasts' }))
  const progress = getEpisodeResumeProgress(entry, episode?._id)
  return progress && resumePosition(progress) > 0
    ? {
        progressPercentage: Math.round(watchedPercentage(progress)),
        remainingTime: progress.duration - progress.position,
      }
    : { progressPercentage: 0, remainingTime: 0 }
}
