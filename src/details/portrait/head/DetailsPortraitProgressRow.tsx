import { WATCHED_THRESHOLD } from '../../../app/constants'
import { formatRemainingLabel } from '../../../app/items/duration'
import { getFontSize } from '../../../app/layout/fontSize'
import { s } from '../../../app/layout/sizes'
import { ScreenNames } from '../../../app/routes/screenNames'
import { useProfileStore } from '../../../app/stores/profileStore'
import { getTranslation } from '../../../app/texts/texts'
import { Text } from '../../../components/texts/Text'
import { findChild } from '../../../content/playback/watchingEntries'
import { type Style, View } from '../../../focus/primitives'
import { watchingStatus } from '../../../profiles/service/lists/watchings'
import { useProgressCalc } from '../../../profiles/service/progress/useProgressCalc'
import type { ProgressRowProps } from '../../rows/ProgressRow'
import type { RowProps } from '../../rows/rowProps'
import { usePageEpisode } from '../../service/pageEpisode'

const ID = 'helpers_portrait_progress_row'

type Props = RowProps & Pick<ProgressRowProps, 'progressStyle'> & { style?: Style }

/** The bar of what is begun and not finished, or on air, with the time that is left beside it. */
export function DetailsPortraitProgressRow({ item, type, styling, progressStyle, style }: Props) {
  const ofTitle = useProgressCalc({ itemId: item._id, type, program: item.program })
  const ofEpisode = usePodcastEpisodeProgress()
  const { progressPercentage, remainingTime } = type === ScreenNames.Podcast_Episode ? ofEpisode : ofTitle
  const label = formatRemainingLabel(remainingTime, getTranslation('left'))
  if (!(progressPercentage > 0) || !label) return null
  const shape = { height: s(3), borderRadius: s(125) }
  return (
    <View testID={`${ID}_view_container`} style={[{ marginBottom: s(8) }, style]}>
      <View testID={`${ID}_view_container_2`} style={{ flexDirection: 'row', alignItems: 'center' }}>
        <View
          testID={`${ID}_view_container_3`}
          role="progressbar"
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
            style={{ color: styling.texts?.title_color || '#ffffff', fontSize: getFontSize('text-sm') }}
          >
            {label}
          </Text>
        </View>
      </View>
    </View>
  )
}

function usePodcastEpisodeProgress() {
  const { show: item, episode: subItem } = usePageEpisode() ?? {}
  const stored = useProfileStore(() =>
    item && subItem ? findChild(watchingStatus({ _id: item._id, _contentType: 'Podcasts' }), subItem._id) : undefined,
  )
  const [position, duration] = [Number(stored?.position), Number(stored?.duration)]
  const isUnfinished = position / duration < WATCHED_THRESHOLD
  return {
    progressPercentage: isUnfinished ? Math.round((100 * position) / duration) : 0,
    remainingTime: isUnfinished ? duration - position : 0,
  }
}
