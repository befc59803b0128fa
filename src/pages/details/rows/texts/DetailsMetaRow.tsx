import { getFontSize } from '../../../../base/app/layout/fontSize'
import { ScreenNames as S } from '../../../../base/app/routes/screenNames'
import { type MetaTag, useMetaTags } from '../../../../elements/tiles/meta/metaTags'
import { BigTag } from '../../../../elements/tiles/tags/BigTag'
import { ContentTag } from '../../../../elements/tiles/tags/ContentTag'
import { formatRating } from '../../../../elements/tiles/tags/formatRating'
import { Genres } from '../../../../elements/tiles/tags/Genres'
import { Text } from '../../../../kit/components/texts/Text'
import { continueWatchingEpisode } from '../../../../services/content/playback/continueWatching'
import { type DetailsRowProps, isProgramPage, titleColor, VIDEO_PAGES } from '../rowProps'
import { TagRow } from './TagRow'

/** The facts of a title as tags, or the times of a programme. */
export function DetailsMetaRow({ item, type, styling }: DetailsRowProps) {
  const seasonIndex = type === S.Seasons ? continueWatchingEpisode(item).seasonIndex : undefined
  const { tags } = useMetaTags({ type, item, seasonIndex })
  const labels = (...wanted: MetaTag['type'][]) => tags.filter(tag => wanted.includes(tag.type)).map(tag => tag.label)
  const id = `helpers_landscape_${type}_meta`

  if (isProgramPage(type)) {
    const style = { color: titleColor(styling), fontSize: getFontSize('text-base') }
    const times = labels('time_range').map(label => (
      <Text key="times" testID={`${id}_text_label`} style={style}>
        {label}
      </Text>
    ))
    return <TagRow testID={`${id}_view_container`} entries={times} />
  }
  const tag = (name: string, formatLabel?: (label: string) => string) => (label: string, index: number) => (
    <BigTag key={`${name}-${index}`} testID={`helpers_${name}_big`} label={label} formatLabel={formatLabel} />
  )
  return (
    <TagRow
      testID={`${id}_view_container`}
      lead={<ContentTag type={VIDEO_PAGES.get(type) ?? type} program={item.program ?? undefined} styling={styling} />}
      entries={[
        ...labels('released').map(tag('year', String)),
        Boolean(item.genres?.length) && <Genres key="genres" genres={item.genres} styling={styling} />,
        ...labels('runtime').map(tag('runtime')),
        ...labels('rating', 'parental').map(tag('rating', formatRating)),
      ]}
    />
  )
}
