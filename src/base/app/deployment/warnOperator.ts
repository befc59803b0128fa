/** The beginning of each line, by which operators can filter the console. */
const MARK = '[operator]'

const written = new Set<string>()

/**
 * Writes a mistake in the operator's descriptor or data to the console, once per page load. Everybody can read the
 * line, so it must not contain signed addresses or anything about the viewer.
 */
export function warnOperator(mistake: string): void {
  if (written.has(mistake)) return
  written.add(mistake)
  console.warn(`${MARK} ${mistake}`)
}
