import { getTranslation } from './texts'

/**
 * "2 seasons". The text for the singular is written as a heading, so its case follows the plural: "1 season", but "1
 * Staffel" in German.
 */
export function formatSeasonCount(count: number): string {
  const plural = getTranslation('seasons')
  if (count !== 1) return `${count} ${plural}`
  const singular = getTranslation('season')
  return `1 ${plural === plural.toLowerCase() ? singular.toLowerCase() : singular}`
}
