import { getTranslation } from './texts'

/** "2 seasons". The singular's text is a heading, and takes its case from the plural: "1 season", but "1 Staffel". */
export function formatSeasonCount(count: number): string {
  const plural = getTranslation('seasons')
  if (count !== 1) return `${count} ${plural}`
  const singular = getTranslation('season')
  return `1 ${plural === plural.toLowerCase() ? singular.toLowerCase() : singular}`
}
