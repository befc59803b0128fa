import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../../base/app/layout/windowDimensions'
import { getTranslation } from '../../../../base/app/texts/texts'
import { useTagStyles } from '../../../../elements/tiles/tags/styles'
import { Text } from '../../../../kit/components/texts/Text'
import { View } from '../../../../kit/focus/primitives'
import { type DetailsSubject, isProgramPage } from '../../rows/rowProps'
import { portraitCast } from './portraitCast'

/** The names of a cast that isn't shown as photos. */
export function ActorsRowText({ item, type }: DetailsSubject) {
  const { width } = useRealDimensions()
  const { color } = useTagStyles()
  const { nameEntries } = portraitCast({ item, type })
  if (nameEntries.length === 0) return null
  const names = nameEntries.map(({ name }) => name).join(', ')
  const isProgram = isProgramPage(type)
  const id = 'helpers_portrait_actors_row'
  return (
    <View
      testID={`${id}_${isProgram ? 'images' : 'text'}_view_container`}
      style={{ width: width - s(30), marginBottom: s(6), opacity: 0.7 }}
    >
      <Text
        testID={isProgram ? `${id}_images_text_label` : `${id}_text_label`}
        numberOfLines={2}
        style={{ color, fontSize: getFontSize('text-sm') }}
      >
        {isProgram ? names : `${getTranslation('actors')}: ${names}`}
      </Text>
    </View>
  )
}
