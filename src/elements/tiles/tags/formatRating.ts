/** Rounds a score, but keeps a rating such as "PG". */
export function formatRating(rating: number | string): string {
  const score = Number(rating)
  return String(Number.isFinite(score) ? Number(score.toFixed(2)) : rating)
}
