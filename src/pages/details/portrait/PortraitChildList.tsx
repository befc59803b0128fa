import { ScreenNames } from '../../../base/app/routes/screenNames'
import { View } from '../../../kit/focus/primitives'
import type { DetailsActionHandlers } from '../core/actions'
import type { DetailsSeasons } from '../core/useDetailsSeasons'
import type { DetailsRowProps } from '../rows/rowProps'
import { LessonList } from './lists/LessonList'
import { SeriesEpisodeList } from './lists/SeriesEpisodeList'

type Props = DetailsRowProps & { seasons: DetailsSeasons; actions: DetailsActionHandlers; variant?: 'miracle' }

/** The episodes of a series, or the lessons of a course. */
export function PortraitChildList({ item, type, styling, seasons, actions, variant }: Props) {
  if (seasons.hasSeasons) {
    return (
      <View testID="top_portrait_view_container_15">
        <SeriesEpisodeList
          series={item}
          seasons={seasons}
          styling={styling}
          variant={variant}
          playEpisode={actions.handlePlayEpisode}
        />
      </View>
    )
  }
  if (type !== ScreenNames.Course) return null
  return (
    <View testID="top_portrait_view_container_16">
      <LessonList course={item} styling={styling} playLesson={actions.handlePlayCourseLesson} />
    </View>
  )
}
