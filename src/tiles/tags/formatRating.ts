/** A score has two decimals at most. What is no number ("PG") stays as it is. */
export function formatRating(rating: number | string): string {
  const score = Number(rating)
  return String(Number.isFinite(score) ? Number(score.toFixed(2)) : rating)
}
