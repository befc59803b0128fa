import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { getTagStyles, tagColors } from './styles'

type Ratings = { ratings: string | undefined; fontSizeOverride?: Parameters<typeof getFontSize>[0] }

/** A label for each age rating in a comma-separated list. */
export function getRatings({ ratings, fontSizeOverride = 'text-sm' }: Ratings) {
  if (!ratings) return null
  const labels = ratings.split(',')
  const { background, color, radius } = getTagStyles()
  const style = {
    ...tagColors(background),
    margin: s(2),
    paddingVertical: s(2),
    paddingHorizontal: s(4),
    borderRadius: radius / 2,
    backgroundColor: background,
    color,
    fontSize: getFontSize(fontSizeOverride),
    fontWeight: labels.length === 1 ? 'bold' : 'normal',
  } as const
  return (
    <View testID="helpers_portrait_ratings_view_container" style={{ flexDirection: 'row', flexGrow: 1 }}>
      {labels.map((label, index) => (
        <Text key={index} testID="helpers_portrait_ratings_text_label" style={style}>
          {label}
        </Text>
      ))}
    </View>
  )
}
