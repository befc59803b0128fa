import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { ScreenNames as S } from '../../../../base/app/routes/screenNames'
import { getTranslation } from '../../../../base/app/texts/texts'
import { toLocalizedUpperCase } from '../../../../base/app/texts/toLocalizedUpperCase'
import { isPlainObject } from '../../../../base/schemas/values'
import {
  type MetaTag,
  resolveHeroParentalLabel,
  useBillingCountry,
  useMetaTags,
} from '../../../../elements/tiles/meta/metaTags'
import { BigTag } from '../../../../elements/tiles/tags/BigTag'
import { ContentTag } from '../../../../elements/tiles/tags/ContentTag'
import { formatRating } from '../../../../elements/tiles/tags/formatRating'
import { Genres } from '../../../../elements/tiles/tags/Genres'
import { getRatings } from '../../../../elements/tiles/tags/ratings'
import { Text } from '../../../../kit/components/texts/Text'
import { View } from '../../../../kit/focus/primitives'
import { type DetailsRowProps, titleColor, VIDEO_PAGES } from '../../rows/rowProps'

const ID = 'helpers_portrait_meta_row'

/** The facts of a title as tags, or the times of a programme. */
export function PortraitMetaRow({ item, type, seasonIndex, styling }: DetailsRowProps) {
  const { tags } = useMetaTags({ type, item, seasonIndex })
  const countryRating = resolveHeroParentalLabel(item, useBillingCountry())
  const fact = (wanted: MetaTag['type']) => tags.find(tag => tag.type === wanted)?.label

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
  const contentType = VIDEO_PAGES.get(type)
  if (!contentType) return null

  const tag = (name: string, label: string | undefined) =>
    label && <BigTag testID={`${ID}_${name}`} label={label} formatLabel={String} overrides={styling.override?.tags} />
  const score = fact('rating')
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
        <View testID={`${ID}_view_container_6`}>
          <Genres genres={item.genres} maxGenres={2} tagSpacing={s(4)} />
        </View>
      </View>
    </View>
  )
}
