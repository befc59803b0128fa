import { ScreenNames } from '../../app/routes/screenNames'
import { useProfileStore } from '../../app/stores/profileStore'
import { getEpisodeResumeProgress } from '../../content/adapters/audio/podcastEpisode'
import { resumePosition } from '../../player/service/titles/titleProgress'
import { watchedPercentage, watchingStatus } from '../../profiles/service/lists/watchings'
import { useProgressCalc } from '../../profiles/service/progress/useProgressCalc'
import { usePageEpisode } from '../service/pageEpisode'
import type { DetailsSubject } from './rowProps'

/** How far a page's title was watched, or its programme has run; on the page of a podcast's episode, that episode. */
export function useShownProgress({ item, type }: DetailsSubject) {
  const ofTitle = useProgressCalc({ itemId: item._id, type, program: item.program })
  const ofEpisode = usePodcastEpisodeProgress()
  return type === ScreenNames.Podcast_Episode ? ofEpisode : ofTitle
}

function usePodcastEpisodeProgress() {
  const { show, episode } = usePageEpisode() ?? {}
  const entry = useProfileStore(() => show && watchingStatus({ _id: show._id, _contentType: 'Podcasts' }))
  const heard = getEpisodeResumeProgress(entry, episode?._id)
  return heard && resumePosition(heard) > 0
    ? { progressPercentage: Math.round(watchedPercentage(heard)), remainingTime: heard.duration - heard.position }
    : { progressPercentage: 0, remainingTime: 0 }
}
