import { getTranslation } from './texts'

/**
 * For example "2 seasons". The translation of the singular begins with a capital letter, which is changed if the plural
 * has none: "1 season", but "1 Staffel" in German.
 */
export function formatSeasonCount(count: number): string {
  const plural = getTranslation('seasons')
  if (count !== 1) return `${count} ${plural}`
  const singular = getTranslation('season')
  return `1 ${plural === plural.toLowerCase() ? singular.toLowerCase() : singular}`
}
