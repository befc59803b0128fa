// Whether an item stands in the viewer's lists, and the way into and out of them. The profile doesn't keep them yet:
// they last as long as the page.
import { createStore } from '../../app/stores/createStore'

type Marks = Record<'favorites' | 'watchlist', readonly string[]>

const marks = createStore<Marks>(() => ({ favorites: [], watchlist: [] }))

const toggle = (list: keyof Marks, id: string) =>
  marks.setState(({ [list]: ids }) => ({ [list]: ids.includes(id) ? ids.filter(one => one !== id) : [...ids, id] }))

export function useFavoriteWatchlist({ _id = '' }: { _id?: string }) {
  return {
    isFavorite: marks(({ favorites }) => favorites.includes(_id)),
    isInWatchlist: marks(({ watchlist }) => watchlist.includes(_id)),
    toggleFavorite: () => toggle('favorites', _id),
    toggleWatchlist: () => toggle('watchlist', _id),
  }
}
