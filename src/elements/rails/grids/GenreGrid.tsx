// The categories of a type, or the seasons of a series, as a grid.
import { useCallback, useEffect } from 'react'
import { useFocusableLoaderDismiss } from '../../../kit/components/FocusableLoader'
import type { FocusKeys } from '../../../kit/focus/nodes'
import { Genre, type GenreEntry } from '../../tiles/navigation/Genre'
import { listTypeOf } from '../elements'
import { categoryKey } from '../multirail/categoryRows'
import { openGenreCategory } from '../special/genreCategories'
import { useGenreEntries } from '../special/useGenreEntries'
import { useFirstFocusToken } from '../useFirstFocusToken'
import { GridList, type GridTileProps } from './GridList'
import type { GridStyling } from './geometry'

type Props = { styling: GridStyling; hasPreferredFocus?: boolean; nextFocusUp?: FocusKeys; nextFocusLeft?: FocusKeys }

const keyOf = (genre: GenreEntry, listIndex: number) => categoryKey(genre, genre.index ?? listIndex)

export function GenreGrid({ styling, hasPreferredFocus = false, nextFocusUp, nextFocusLeft }: Props) {
  const genres = useGenreEntries(styling)
  const firstFocus = useFirstFocusToken(hasPreferredFocus)
  const renderTile = useCallback(
    (genre: GenreEntry, tileProps: GridTileProps) => (
      <Genre
        {...tileProps}
        item={genre}
        onPress={() => openGenreCategory(listTypeOf(styling), genres, tileProps.index)}
      />
    ),
    [styling, genres],
  )
  const dismissLoader = useFocusableLoaderDismiss()
  const isEmpty = genres.length === 0
  useEffect(() => {
    if (isEmpty) dismissLoader()
  }, [isEmpty, dismissLoader])

  if (isEmpty) return null
  return (
    <GridList
      tileType="Genre"
      styling={styling}
      data={genres}
      keyExtractor={keyOf}
      renderTile={renderTile}
      firstFocus={firstFocus}
      nextFocusUp={nextFocusUp}
      nextFocusLeft={nextFocusLeft}
      testID="genre_grid_view_container"
      listTestID="genre_grid_content_view_container"
    />
  )
}
