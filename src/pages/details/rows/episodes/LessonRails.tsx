import { useCallback } from 'react'
import { displayItemNumber, shouldShowItemNumbers } from '../../../../base/app/items/itemNumbers'
import { getContentLeftOffset } from '../../../../base/app/layout/contentInsets'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { memo, useMemo } from '../../../../base/app/layout/layoutMemo'
import { s } from '../../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../../base/app/layout/windowDimensions'
import { ScreenNames } from '../../../../base/app/routes/screenNames'
import { getTranslation } from '../../../../base/app/texts/texts'
import { getRailSizing } from '../../../../elements/tiles/railSizing'
import { Text } from '../../../../kit/components/texts/Text'
import { View } from '../../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../../kit/styles/pageColors'
import type { DetailsItem } from '../../../../services/details/detailsItem'
import type { DetailsStyling } from '../rowProps'
import { ChildRail, tileStyling } from './ChildRail'

type Lesson = NonNullable<DetailsItem['lessons']>[number]

type Props = {
  course: DetailsItem
  styling: DetailsStyling
  initialLessonId?: string
  playLesson: (lesson: Lesson, index: number) => void
}

const TEXTS = { placement_text: 'Below', show_title: true, show_subtext: true } as const
const TILES_ACROSS = 3

export const LessonRails = memo(function LessonRails({ course: { lessons }, playLesson, ...props }: Props) {
  const left = getContentLeftOffset(ScreenNames.Course)
  const height = (((useRealDimensions().width - left) / TILES_ACROSS) * 9) / 16
  const styling = useMemo(() => tileStyling(props.styling, TEXTS), [props.styling])
  const sizing = useMemo(
    () =>
      getRailSizing({
        styling,
        railsType: 'Widescreen',
        screenName: ScreenNames.Course,
        buttonKey: 'button_4th',
        height,
        applyScaler: false,
      }),
    [height, styling],
  )
  const tiles = useMemo(() => (shouldShowItemNumbers('Courses') ? lessons?.map(numbered) : lessons), [lessons])
  const onPress = useCallback((index: number) => playLesson(lessons![index]!, index), [playLesson, lessons])
  if (!tiles?.length) return null
  return (
    <View testID="helpers_landscape_lesson_rails_view_container">
      <Text
        testID="helpers_landscape_lesson_rails_title"
        style={{ marginLeft: left, marginBottom: s(8), color: ON_PAGE_COLOR, fontSize: getFontSize('text-lg') }}
      >
        {getTranslation('lessons')}
      </Text>
      <ChildRail
        tiles={tiles}
        nameKey="lessons"
        arrowMargin={-10}
        screenName={ScreenNames.Course}
        styling={styling}
        sizing={sizing}
        gap={10}
        initialId={props.initialLessonId}
        onPress={onPress}
      />
    </View>
  )
})

const numbered = (lesson: Lesson, index: number) => ({
  ...lesson,
  name: `${displayItemNumber(lesson.number, index)}. ${lesson.name ?? ''}`,
})
