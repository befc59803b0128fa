import { useCallback } from 'react'
import { s } from '../../../../base/app/layout/sizes'
import { View } from '../../../../kit/focus/primitives'
import type { DetailsItem } from '../../../../services/details/detailsItem'
import type { DetailsStyling } from '../../rows/rowProps'
import { ChildCards } from './ChildCards'
import { ListHeading } from './ListHeading'

type Props = {
  course: DetailsItem
  styling: DetailsStyling
  playLesson: (lesson: NonNullable<DetailsItem['lessons']>[number], index: number) => void
}

const ID = 'helpers_portrait_lesson_list'

export function LessonList({ course, styling, playLesson }: Props) {
  const { lessons } = course
  const onPress = useCallback((index: number) => playLesson(lessons![index]!, index), [playLesson, lessons])
  if (!lessons?.length) return null
  return (
    <View testID={`${ID}_view_container`} style={{ paddingHorizontal: s(10), gap: s(6) }}>
      <ListHeading testID={`${ID}_text_label`} textKey="lessons" styling={styling} />
      <ChildCards
        testID={`${ID}_view_container_6`}
        kind="lesson"
        items={lessons}
        parent={course}
        styling={styling}
        onPress={onPress}
      />
    </View>
  )
}
