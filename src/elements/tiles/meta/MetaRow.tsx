// Facts about a title, such as its year, genres and rating.

import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { findByLanguage } from '../../../base/app/texts/findByLanguage'
import { getTranslation } from '../../../base/app/texts/texts'
import { isSubItemData } from '../../../base/schemas/subItem'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { BigTag } from '../tags/BigTag'
import { ContentTag } from '../tags/ContentTag'
import { formatRating } from '../tags/formatRating'
import { Genres } from '../tags/Genres'
import { type MetaTag, resolveHeroParentalLabel, useBillingCountry, useMetaTags } from './metaTags'
import {
  type ItemRowProps,
  isCentredInfoHero,
  isLiveStream,
  type ProgramRowProps,
  subtextColor,
  titleColor,
} from './rowProps'

/**
 * Sub-items lose their `item` here but keep their `_contentType`, so callers get a type without
 * facts to show. `label` returns the first tag of a type, or an empty string, which lets callers
 * test it directly. `parental` thus prefers the general rating, which `metaTags` lists before the
 * country's. The extra lookup serves types without tags: a podcast whose ratings pair `USA` with
 * `PG` still gets `PG` for a viewer billed there.
 */
function useFacts({ item: itemOrUnit, program, type: fallbackType = '' }: ProgramRowProps) {
  const item = isSubItemData(itemOrUnit) ? undefined : itemOrUnit
  const type = itemOrUnit?._contentType ?? fallbackType
  const { tags } = useMetaTags({ type, item, program })
  const country = useBillingCountry()
  const label = (tagType: MetaTag['type']) => tags.find(tag => tag.type === tagType)?.label ?? ''
  return { item, type, label, parental: label('parental') || resolveHeroParentalLabel(item, country) }
}

const TAG_GAP = 4

export function MetaRow(props: ProgramRowProps) {
  const { program, styling } = props
  const { item, type, label, parental } = useFacts(props)
  // This case comes before the check for an item, because a time range needs only the programme
  // and a type.
  if (program && isLiveStream(type)) {
    return (
      <Text
        testID={`hero_meta_${type}_text_label`}
        style={{
          marginVertical: s(5),
          marginRight: s(5),
          color: titleColor(styling),
          fontSize: getFontSize('text-base'),
        }}
      >
        {label('time_range')}
      </Text>
    )
  }
  // Sub-items end here too, as `useFacts` hands them over as undefined.
  if (!item) return null
  const gap = { marginRight: s(TAG_GAP) }
  return (
    <View
      testID={`hero_meta_${type}_view_container_2`}
      style={{ flexDirection: 'row', flexWrap: 'wrap', rowGap: s(TAG_GAP), marginTop: s(3), marginBottom: s(5) }}
    >
      {/* `ContentTag` adds the other half of the gap itself. */}
      <View style={{ flexDirection: 'row', marginRight: s(TAG_GAP / 2) }}>
        <ContentTag type={type} program={program} channel={item} styling={styling} />
      </View>
      <BigTag testID="hero_meta_year_big" label={label('released')} formatLabel={String} style={gap} />
      <Genres genres={item.genres} maxGenres={4} tagSpacing={s(TAG_GAP)} styling={styling} />
      <BigTag testID="hero_meta_runtime_big" label={label('runtime')} style={gap} />
      {label('rating') && (
        <BigTag testID="hero_meta_rating_big" label={label('rating')} formatLabel={formatRating} style={gap} />
      )}
      {parental && (
        <BigTag
          testID="hero_meta_parental_rating_big"
          label={parental}
          formatLabel={formatRating}
          overrides={styling?.override?.tags}
        />
      )}
    </View>
  )
}

/**
 * The doubled spaces survive only because the text is styled with `pre-wrap`; normal white space
 * would collapse them.
 */
const SEPARATOR = '  |  '

/**
 * Drops a plural `s` to get the key of the singular: `Movies` becomes `Movie`. `Series` is exempt,
 * since it would turn into `Serie`.
 */
function typeLabel(type: string): string {
  if (type === 'Channels') return 'TV'
  if (type === 'RSSFeeds') return getTranslation('feed')
  return getTranslation(type === 'Series' ? type : type.replace(/s$/, ''))
}

export function SleekMetaRow({ item: itemOrUnit, styling }: ItemRowProps) {
  const { item, type, label, parental } = useFacts({ item: itemOrUnit })
  const language = useAppStore(state => state.selectedLanguage)
  if (!item) return null
  // Genres without a text are dropped before the list is cut to two, so they don't use up a place.
  const genres = (item.genres ?? []).map(genre => findByLanguage(genre, language)?.t).filter(Boolean)
  // Empty labels must go before the join, or separators would stand next to each other. A film
  // from 2023 with 95 minutes and three named genres yields five parts, the last being `1h:35m`.
  const facts = [typeLabel(type), ...genres.slice(0, 2), label('released'), label('runtime')].filter(Boolean)
  // The facts are one string, so a rating tag after them needs a trailing separator; `inline-flex`
  // keeps the tag in the line of text.
  return (
    <Text
      style={{
        marginBottom: s(8),
        whiteSpace: 'pre-wrap',
        textAlign: isCentredInfoHero(styling) ? 'center' : undefined,
        color: subtextColor(styling),
        fontSize: getFontSize('text-base'),
      }}
    >
      {facts.join(SEPARATOR) + (parental ? SEPARATOR : '')}
      {parental && (
        <BigTag
          testID="helpers_rating_big"
          label={parental}
          formatLabel={formatRating}
          overrides={styling?.override?.tags}
          style={{ display: 'inline-flex', verticalAlign: 'middle' }}
        />
      )}
    </Text>
  )
}
