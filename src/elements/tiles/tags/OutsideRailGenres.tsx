import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { findByLanguageOrFirst } from '../../../base/app/texts/findByLanguage'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { memoized } from '../../../kit/styles/memoized'
import { getTagStyles, type TagStyle, type TagStyling } from './styles'

type Genre = readonly { l?: string; t?: string }[]
type Props = { genres: readonly Genre[]; language: string; styling?: TagStyling; testID: string }

const MAX_GENRES = 2

/** The genre tags below a tile. */
export function OutsideRailGenres({ genres, language, styling, testID }: Props) {
  const { row, chip, text } = lookOf(getTagStyles(styling?.override?.tags))
  const names = [...new Set(genres.flatMap(genre => findByLanguageOrFirst(genre, language, 'English')?.t || []))].slice(
    0,
    MAX_GENRES,
  )
  return (
    <View testID="genres_container" style={row}>
      {names.map((name, index) => (
        <View key={name} testID={`${testID}_genre_tag_${index}`} style={chip}>
          <Text testID={`${testID}_genre_text_${index}`} numberOfLines={1} style={text}>
            {name}
          </Text>
        </View>
      ))}
    </View>
  )
}

const lookOf = memoized(({ background, color, radius }: TagStyle) => {
  const height = s(15)
  return {
    row: { flexDirection: 'row', flexWrap: 'wrap', height, marginTop: s(2), overflow: 'hidden' },
    chip: {
      height,
      maxWidth: '100%',
      justifyContent: 'center',
      marginRight: s(2),
      paddingHorizontal: s(4),
      borderRadius: radius / 2,
      backgroundColor: background,
    },
    text: { color, fontSize: getFontSize('text-xs') },
  } as const
})
