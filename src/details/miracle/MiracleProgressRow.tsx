/*
 * Draws a progress line for a details page, or nothing once there is nothing left to play. A
 * podcast episode takes its percentage from the profile store through the page's episode, while
 * other types take theirs from the progress calculation, which also says how much time remains.
 */
import { s } from '../../app/layout/sizes'
import { ScreenNames } from '../../app/routes/screenNames'
import { useProfileStore } from '../../app/stores/profileStore'
import { getChildProgress } from '../../profiles/service/lists/watchings'
import { useProgressCalc } from '../../profiles/service/progress/useProgressCalc'
import { ProgressLine, type ProgressRowProps } from '../rows/ProgressRow'
import { usePageEpisode } from '../service/pageEpisode'

/** The bar of what is begun and not finished, or on air. */
export function MiracleProgressRow({ item, type, progressStyle, width }: ProgressRowProps) {
  // Both sources are read whatever the type is, as hooks mustn't depend on a condition.
  const { progressPercentage, remainingTime } = useProgressCalc({ itemId: item._id, type, program: item.program })
  const ofEpisode = usePodcastEpisodeProgress()
  // The episode's percentage is already rounded, so 99.6 arrives as 100 and hides the bar, while
  // 99.4 arrives as 99 and keeps it.
  const [percent, isUnfinished] =
    type === ScreenNames.Podcast_Episode ? [ofEpisode, ofEpisode < 100] : [progressPercentage, remainingTime > 0]
  if (!isUnfinished) return null
  return (
    <ProgressLine
      type={type}
      progressStyle={progressStyle}
      percent={percent}
      style={{ width, marginTop: s(12), marginBottom: s(5) }}
    />
  )
}

function usePodcastEpisodeProgress(): number {
  // Without a page episode both names are undefined, and the progress is 0.
  const { show: item, episode: subItem } = usePageEpisode() ?? {}
  return useProfileStore(() =>
    item && subItem ? Math.round(getChildProgress({ _id: item._id, _contentType: 'Podcasts' }, subItem._id)) : 0,
  )
}
