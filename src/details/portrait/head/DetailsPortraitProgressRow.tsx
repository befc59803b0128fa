/*
 * Shows how far a title or podcast episode has been played, as a bar with the remaining time as
 * text. The numbers come from one of two sources, chosen by the screen type, and both have the
 * same shape, so the drawing below doesn't know which it got. Zeros from either source mean that
 * there is nothing to show, and the row then takes no space.
 */
import { formatRemainingLabel } from '../../../app/items/duration'
import { getFontSize } from '../../../app/layout/fontSize'
import { s } from '../../../app/layout/sizes'
import { ScreenNames } from '../../../app/routes/screenNames'
import { useProfileStore } from '../../../app/stores/profileStore'
import { getTranslation } from '../../../app/texts/texts'
import { Text } from '../../../components/texts/Text'
import { getEpisodeResumeProgress } from '../../../content/adapters/audio/podcastEpisode'
import { type Style, View } from '../../../focus/primitives'
import { watchedPercentage, watchingStatus } from '../../../profiles/service/lists/watchings'
import { useProgressCalc } from '../../../profiles/service/progress/useProgressCalc'
import { ON_PAGE } from '../../../styles/pageColors'
import type { ProgressRowProps } from '../../rows/ProgressRow'
import type { RowProps } from '../../rows/rowProps'
import { usePageEpisode } from '../../service/pageEpisode'

/**
 * Prefix of the test ids in this row.
 */
const ID = 'helpers_portrait_progress_row'

type Props = RowProps & Pick<ProgressRowProps, 'progressStyle'> & { style?: Style }

/** The bar of what is begun and not finished, or on air, with the time that is left beside it. */
export function DetailsPortraitProgressRow({ item, type, styling, progressStyle, style }: Props) {
  // Both hooks run for each type, because React needs them in the same order in each render. The
  // choice is made afterwards, on their results.
  const ofTitle = useProgressCalc({ itemId: item._id, type, program: item.program })
  const ofEpisode = usePodcastEpisodeProgress()
  const { progressPercentage, remainingTime } = type === ScreenNames.Podcast_Episode ? ofEpisode : ofTitle
  // Also read out as the name of the progress bar, so the screen reader and the eye get the same
  // text.
  const label = formatRemainingLabel(remainingTime, getTranslation('left'))
  // Written as a negation so that NaN hides the row as well: `NaN > 0` is false, whereas `NaN <=
  // 0` would be false too and let it through.
  if (!(progressPercentage > 0) || !label) return null
  // Shared by the track and its filled part, so that their height and rounding stay equal. The
  // radius is far more than half the height, which makes the ends round.
  const shape = { height: s(3), borderRadius: s(125) }
  return (
    <View testID={`${ID}_view_container`} style={[{ marginBottom: s(8) }, style]}>
      <View testID={`${ID}_view_container_2`} style={{ flexDirection: 'row', alignItems: 'center' }}>
        <View
          testID={`${ID}_view_container_3`}
          role="progressbar"
          aria-label={label}
          aria-valuenow={Math.round(progressPercentage)}
          style={{ ...shape, flex: 6, backgroundColor: progressStyle.base }}
        >
          <View
            testID={`${ID}_view_container_4`}
            style={{ ...shape, width: `${progressPercentage}%`, backgroundColor: progressStyle.progress }}
          />
        </View>
        <View testID={`${ID}_view_container_5`} style={{ flex: 2, alignItems: 'flex-end' }}>
          <Text
            testID={`${ID}_text_label`}
            style={{ color: styling.texts?.title_color || ON_PAGE, fontSize: getFontSize('text-sm') }}
          >
            {label}
          </Text>
        </View>
      </View>
    </View>
  )
}

/**
 * Gives the same two fields as `useProgressCalc`, as far as the row reads them.
 */
function usePodcastEpisodeProgress() {
  // Off an episode's page both are undefined. The lookups below then find no progress, and the
  // zeros at the end are returned.
  const { show, episode } = usePageEpisode() ?? {}
  const entry = useProfileStore(() => show && watchingStatus({ _id: show._id, _contentType: 'Podcasts' }))
  const heard = getEpisodeResumeProgress(entry, episode?._id)
  const percent = watchedPercentage(heard)
  // The limit is tested before rounding: 99.6 still counts as unfinished and is returned as 100,
  // with its remaining time. At the other end 0.4 is rounded to 0, which hides the row. With a
  // duration of 1800 and a position of 450, 1350 remains.
  return heard && percent < 100
    ? { progressPercentage: Math.round(percent), remainingTime: heard.duration - heard.position }
    : { progressPercentage: 0, remainingTime: 0 }
}
