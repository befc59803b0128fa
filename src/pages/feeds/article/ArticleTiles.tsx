// A row with the articles of a feed.
import { useCallback, useState } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { a11yProps } from '../../../base/app/testId'
import { useFirstFocusToken } from '../../../elements/rails/useFirstFocusToken'
import { Pressable, type PressableProps } from '../../../kit/components/Pressable'
import { Text } from '../../../kit/components/texts/Text'
import { MENU_BELOW } from '../../../kit/focus/focusKeys'
import { type CellInfo, ItemSizeEvaluator } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { View } from '../../../kit/focus/primitives'
import type { ButtonKey } from '../../../kit/styles/elementStyles'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { getGlobalStyles } from '../../../kit/styles/globalStyles'
import type { NewsItem } from '../../../services/feeds/feed'
import type { DetailsStyling } from '../../details/rows/rowProps'
import { publishedDay } from '../dates'

export const NEWS_LIST_FOCUS_KEY = 'news-list'
/** On phones, the tiles keep room for the texts, which don't shrink with the screen. */
const heightOf = (form: Props['form']) => (form === 'landscape' ? s(88) : Math.max(s(100), s(34) + 66))
const MAX_GENRES = 2

type Props = {
  list: readonly NewsItem[]
  firstIndex: number
  styling: DetailsStyling
  form: 'landscape' | 'portrait'
  buttonKey: ButtonKey
  width: number
  /** Genres with names of at least this length are left out. */
  genreLengthLimit?: number
  takesFocus?: boolean
  onSelect: (item: NewsItem) => void
}

export function ArticleTiles(props: Props) {
  const { list, styling, form, buttonKey, width, genreLengthLimit = Number.POSITIVE_INFINITY, onSelect } = props
  const [firstIndex] = useState(() => Math.max(0, Math.min(props.firstIndex, list.length - 1)))
  const isPhone = form === 'portrait'
  const height = heightOf(form)
  const firstFocus = useFirstFocusToken(props.takesFocus === true)
  const renderItem = useCallback(
    ({ item, index }: CellInfo<NewsItem>) => (
      <Tile
        {...{ item, styling, form, buttonKey, width, genreLengthLimit, onSelect }}
        hasPreferredFocus={index === firstIndex ? firstFocus : undefined}
      />
    ),
    [styling, form, buttonKey, width, genreLengthLimit, onSelect, firstIndex, firstFocus],
  )
  return (
    <ItemSizeEvaluator
      horizontal
      type="row"
      data={list}
      renderItem={renderItem}
      focusKey={isPhone ? undefined : NEWS_LIST_FOCUS_KEY}
      trapFocusRight
      nextFocusDown={MENU_BELOW}
      nextFocusLeft="side-menu"
      initialFocusIndex={isPhone ? undefined : firstIndex}
      initialScrollIndex={firstIndex}
      itemSize={s(width)}
      itemHeight={height}
      itemSeperatorSize={s(4)}
      style={{ height: height + s(8), flexShrink: 0 }}
      contentContainerStyle={{ paddingVertical: s(4), paddingHorizontal: s(4) }}
    />
  )
}

type TileProps = Omit<Props, 'list' | 'firstIndex' | 'genreLengthLimit' | 'takesFocus'> &
  Pick<PressableProps, 'hasPreferredFocus'> & { item: NewsItem; genreLengthLimit: number }

function Tile({ item, styling, form, buttonKey, width, genreLengthLimit, onSelect, hasPreferredFocus }: TileProps) {
  const { title, author } = item
  const { texts, components } = styling
  const buttonStyle = getGlobalStyles().getPressable(components?.[buttonKey]?._id)
  const { color = '#ffffff' } = getGlobalStyles().getPressableText(components?.button?._id)
  const genres = item.genres.filter(({ length }) => length < genreLengthLimit).slice(0, MAX_GENRES)
  const small = {
    color: texts?.subtext_color,
    fontSize: getFontSize('text-sm'),
    fontWeight: texts?.subtext_bold ? 'bold' : 'normal',
  } as const
  return (
    <Pressable
      {...a11yProps(['rss', 'news_details', form, 'item', 'button', title])}
      animatorOptions={useFocusStyles({ elementType: 'Rails' })}
      forbidScaleAnimation
      hasPreferredFocus={hasPreferredFocus}
      onPress={() => onSelect(item)}
      style={{ ...buttonStyle, width: s(width), height: heightOf(form), padding: s(10), gap: s(4), overflow: 'hidden' }}
    >
      {genres.length > 0 && <GenreChips genres={genres} isClipped />}
      <View testID="news_details_landscape_item_title_view_container" style={{ flex: 1, minHeight: 0, gap: s(4) }}>
        <Text numberOfLines={2} style={{ color, fontSize: getFontSize('text-base') }}>
          {title}
        </Text>
        {texts?.show_subtext && (
          <View style={{ flexDirection: 'row', justifyContent: 'space-between', gap: s(4), marginTop: 'auto' }}>
            <Text numberOfLines={1} style={{ ...small, flexShrink: 1 }}>
              {author}
            </Text>
            <Text style={{ ...small, flexShrink: 0 }}>{publishedDay(item)}</Text>
          </View>
        )}
      </View>
    </Pressable>
  )
}

export function GenreChips({ genres, isClipped }: { genres: readonly string[]; isClipped?: boolean }) {
  const tags = useAppStore(({ application }) => application.theme?.tags)
  const fontSize = getFontSize('text-sm')
  return (
    <View
      style={{
        flexDirection: 'row',
        flexShrink: 0,
        gap: s(5),
        height: isClipped ? Math.round(fontSize * 1.5) : undefined,
        overflow: isClipped ? 'hidden' : undefined,
      }}
    >
      {genres.map(genre => (
        <Text
          key={genre}
          numberOfLines={1}
          style={{
            flexShrink: isClipped ? 1 : 0,
            paddingHorizontal: s(5),
            borderRadius: (Number(tags?.radius) || 0) / 2,
            backgroundColor: tags?.background,
            color: tags?.color,
            fontSize,
            lineHeight: Math.round(fontSize * 1.5),
          }}
        >
          {genre}
        </Text>
      ))}
    </View>
  )
}
