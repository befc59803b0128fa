import { ScreenNames } from '../../app/routes/screenNames'
import { useProfileStore } from '../../app/stores/profileStore'
import { getEpisodeResumeProgress } from '../../content/adapters/audio/podcastEpisode'
import { resumePosition } from '../../player/service/titles/titleProgress'
import { watchedPercentage, watchingStatus } from '../../profiles/service/lists/watchings'
import { useProgressCalc } from '../../profiles/service/progress/useProgressCalc'
import { usePageEpisode } from '../service/pageEpisode'
import type { DetailsSubject } from './rowProps'

/** The progress that a details page shows: of its title, its podcast episode, or its programme on air. */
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
