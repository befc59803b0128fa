/** The plain text of a feed's field: no tags, no entities, and nothing where its maker wrote out a missing value. */
export function sanitizeString(value: unknown): string {
  if (typeof value !== 'string') return ''
  // A parsed document runs no script and fetches nothing.
  const decoded = new DOMParser().parseFromString(value, 'text/html').body.textContent ?? ''
  // Tags that were written as entities.
  const text = decoded.replace(/<\/?[a-z][^>]*>/gi, '').trim()
  return text === 'null' || text === 'undefined' ? '' : text
}
