import { getGenreLabel } from '../../../base/app/items/genres'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { View } from '../../../kit/focus/primitives'
import { BigTag } from './BigTag'
import type { TagStyling } from './styles'

type GenresProps = { genres?: readonly unknown[]; maxGenres?: number; tagSpacing?: number; styling?: TagStyling }

export function Genres({ genres = [], maxGenres = 4, tagSpacing = s(2), styling }: GenresProps) {
  const language = useAppStore(state => state.selectedLanguage)
  const labels = new Set(genres.slice(0, maxGenres).map(genre => getGenreLabel(genre, language)))
  labels.delete('')
  if (labels.size === 0) return null
  return (
    <View
      testID="genres_view_container"
      style={{ flexDirection: 'row', flexWrap: 'wrap', rowGap: tagSpacing, maxWidth: '100%', alignSelf: 'center' }}
    >
      {Array.from(labels, label => (
        <BigTag
          key={label}
          label={label}
          overrides={styling?.override?.tags}
          style={{ marginRight: tagSpacing }}
          testID="genre_tag"
        />
      ))}
    </View>
  )
}

/** The genre tags of a programme. */
export function TagsChannels({ tags = [], maxTags = 4 }: { tags?: readonly string[]; maxTags?: number }) {
  if (tags.length === 0) return null
  return (
    <View testID="tags_channels_view_container" style={{ flexDirection: 'row' }}>
      {Array.from(new Set(tags.slice(0, maxTags)), tag => (
        <BigTag key={tag} label={tag} style={{ marginRight: s(2) }} testID="channel_tag" />
      ))}
    </View>
  )
}
