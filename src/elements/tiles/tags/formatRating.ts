/** Rounds a score to two decimals. A rating that isn't a number, such as "PG", stays unchanged. */
export function formatRating(rating: number | string): string {
  const score = Number(rating)
  return String(Number.isFinite(score) ? Number(score.toFixed(2)) : rating)
}
