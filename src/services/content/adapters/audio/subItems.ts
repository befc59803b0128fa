export function resolveSubItemIndex(
  list: readonly { _id: string }[] | undefined,
  child: { _id: string },
  fallback = 0,
) {
  const index = list?.findIndex(({ _id }) => _id === child._id) ?? -1
  return index >= 0 ? index : fallback
}

/** Episodes without a number come last, in the sequence of the given list. */
export function sortEpisodesNewestFirst<Episode extends { number?: unknown }>(
  episodes: readonly Episode[] | undefined,
) {
  const numberOf = ({ number }: Episode) => (typeof number === 'number' ? number : -Number.MAX_VALUE)
  return episodes && [...episodes].sort((one, other) => numberOf(other) - numberOf(one))
}

export function shuffleArray<Item>(list: readonly Item[]): Item[] {
  const copy = [...list]
  for (let last = copy.length - 1; last > 0; last--) {
    const other = Math.floor(Math.random() * (last + 1))
    ;[copy[last], copy[other]] = [copy[other]!, copy[last]!]
  }
  return copy
}
