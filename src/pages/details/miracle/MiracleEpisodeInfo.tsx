import { formatMinutes } from '../../../base/app/items/duration'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { resolveHeroParentalLabel, useBillingCountry } from '../../../elements/tiles/meta/metaTags'
import { useTagStyles } from '../../../elements/tiles/tags/styles'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import type { DetailsItem, Episode, Season } from '../../../services/details/detailsItem'
import { episodeHeading } from '../rows/episodes/episodeNames'
import { type DetailsStyling, titleColor } from '../rows/rowProps'
import { localizedText } from '../rows/texts/titleFacts'

type Props = {
  episode: Episode
  episodeIndex: number
  season: Season
  seasonIndex: number
  styling: DetailsStyling
  /** The parental settings of the series. */
  parental: DetailsItem['parental']
}

/** Heading, description and facts of an episode, in a box of fixed height. */
export function MiracleEpisodeInfo({ styling, parental, ...episodeRef }: Props) {
  const { episode, season } = episodeRef
  const language = useAppStore(state => state.selectedLanguage)
  const age = resolveHeroParentalLabel({ parental }, useBillingCountry())
  const tag = useTagStyles()
  const color = styling.texts?.subtext_color || '#fafafa'
  const small = { color, fontSize: getFontSize('text-xs') }
  const length = formatMinutes(episode.duration ?? '')
  return (
    <View testID="miracle_episode_info" style={{ height: s(88), marginTop: s(10) }}>
      <Text
        numberOfLines={1}
        style={{ color: titleColor(styling), fontSize: getFontSize('text-base'), fontWeight: 'bold' }}
      >
        {episodeHeading(episodeRef)}
      </Text>
      <Text
        className="text-balanced"
        numberOfLines={4}
        style={{ maxWidth: '40%', marginTop: s(2), color, fontSize: getFontSize('text-sm') }}
      >
        {localizedText(episode.translations, language)}
      </Text>
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: s(12), marginTop: s(6) }}>
        {length && <Text style={small}>{length}</Text>}
        {season.released && <Text style={small}>{season.released}</Text>}
        {age && (
          <View
            testID="miracle_episode_age_badge"
            style={{
              backgroundColor: tag.background,
              borderRadius: s(12),
              paddingHorizontal: s(4),
              paddingVertical: s(2),
            }}
          >
            <Text style={{ ...small, color: tag.color, fontWeight: 'bold' }}>{age}</Text>
          </View>
        )}
      </View>
    </View>
  )
}
