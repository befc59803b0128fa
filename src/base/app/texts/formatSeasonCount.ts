import { getTranslation } from './texts'

/** The singular is in lower case if the plural is: "1 season", but "1 Staffel" in German. */
export function formatSeasonCount(count: number): string {
  const plural = getTranslation('seasons')
  if (count !== 1) return `${count} ${plural}`
  const singular = getTranslation('season')
  return `1 ${plural === plural.toLowerCase() ? singular.toLowerCase() : singular}`
}
