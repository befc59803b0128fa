/*
 * Turns the metadata of a title into a wrapping line of tags with genres under it, or into a
 * single line of time for a programme. Most labels are picked by type from one list of tags, while
 * the parental label is worked out from the billing country. A label that is missing leaves out
 * its tag, and a type that is neither a programme nor a video page draws nothing.
 */
import { getFontSize } from '../../../app/layout/fontSize'
import { s } from '../../../app/layout/sizes'
import { ScreenNames as S } from '../../../app/routes/screenNames'
import { getTranslation } from '../../../app/texts/texts'
import { toLocalizedUpperCase } from '../../../app/texts/toLocalizedUpperCase'
import { Text } from '../../../components/texts/Text'
import { View } from '../../../focus/primitives'
import { isPlainObject } from '../../../schemas/values'
import { type MetaTag, resolveHeroParentalLabel, useBillingCountry, useMetaTags } from '../../../tiles/meta/metaTags'
import { BigTag } from '../../../tiles/tags/BigTag'
import { ContentTag } from '../../../tiles/tags/ContentTag'
import { formatRating } from '../../../tiles/tags/formatRating'
import { Genres } from '../../../tiles/tags/Genres'
import { getRatings } from '../../../tiles/tags/ratings'
import { type DetailsRowProps, titleColor, VIDEO_PAGES } from '../../rows/rowProps'

/**
 * Prefix of the test ids in this row.
 */
const ID = 'helpers_portrait_meta_row'

/** The facts of a title as tags, with its genres below. For a programme, its times. */
export function PortraitMetaRow({
  item,
  type,
  seasonIndex,
  styling,
  showTags = true,
}: DetailsRowProps & { showTags?: boolean }) {
  // This hook and the one in the next line stand before the early returns below. Moved behind
  // them, they would be skipped for some types, which React doesn't allow.
  const { tags } = useMetaTags({ type, item, seasonIndex })
  const countryRating = resolveHeroParentalLabel(item, useBillingCountry())
  // Takes the first tag of the wanted type, or undefined if the list has none.
  const fact = (wanted: MetaTag['type']) => tags.find(tag => tag.type === wanted)?.label

  // Must come before the lookup of the content type, which would otherwise decide whether a
  // programme is drawn.
  if (type === S.Program) {
    const style = { color: titleColor(styling), fontSize: getFontSize('text-base') }
    return (
      <View testID={`${ID}_view_container`} style={{ marginVertical: s(6) }}>
        <Text testID={`${ID}_text_label`} style={style}>
          {fact('time_range')}
        </Text>
      </View>
    )
  }
  // The map also serves as the list of pages that have this row: a type without an entry ends
  // here.
  const contentType = VIDEO_PAGES.get(type)
  if (!contentType) return null

  // An undefined or empty label is returned as it is, and React draws nothing for it. That is why
  // the running time may fall back to an empty string. `String` leaves the label unchanged, so the
  // capitals are decided by the calls below.
  const tag = (name: string, label: string | undefined) =>
    label && <BigTag testID={`${ID}_${name}`} label={label} formatLabel={String} overrides={styling.override?.tags} />
  // Checked before the text is put together; otherwise a title without a score would get a tag
  // with the word and a colon alone.
  const score = fact('rating')
  // `parental` isn't sure to be an object, nor its `rating` a string. Anything but a filled string
  // is passed over.
  const ratings = isPlainObject(item.parental) ? item.parental.rating : undefined
  return (
    <View testID={`${ID}_view_container_2`} style={{ marginTop: s(12), gap: s(4) }}>
      <View
        testID={`${ID}_view_container_3`}
        style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: s(4) }}
      >
        <View testID={`${ID}_view_container_4`} style={{ marginRight: -s(2) }}>
          <ContentTag type={contentType} styling={styling} />
        </View>
        {tag('released', fact('released'))}
        {tag('runtime', toLocalizedUpperCase(fact('runtime') ?? ''))}
        {tag('rating', score && `${toLocalizedUpperCase(getTranslation('rating'))}: ${formatRating(score)}`)}
        {typeof ratings === 'string' && ratings && (
          <View testID={`${ID}_view_container_8`}>{getRatings({ ratings })}</View>
        )}
        {tag('parental_rating', countryRating?.toUpperCase())}
      </View>
      <View testID={`${ID}_view_container_9`} style={{ flexDirection: 'row', marginBottom: s(8) }}>
        {showTags && (
          <View testID={`${ID}_view_container_6`}>
            <Genres genres={item.genres} maxGenres={2} tagSpacing={s(4)} />
          </View>
        )}
      </View>
    </View>
  )
}
