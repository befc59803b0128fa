// The names by which tests and screen readers find a view: area, element, role and an index or id.
import { getTranslation } from './texts/texts'

type Part = string | number | null | undefined

export const slugify = (part: Part) =>
  String(part ?? '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '_')
    .replace(/^_|_$/g, '')

export const testID = (...parts: Part[]): string =>
  parts.map(part => (Number.isNaN(part) ? 'unknown' : slugify(part) || 'unknown')).join('_')

/** Without a key for its label a view is labelled by its identifier, which `spokenLabel` leaves out. */
export function a11yProps(parts: readonly Part[], labelKey?: string) {
  const id = testID(...parts)
  return { testID: id, accessibilityLabel: labelKey ? getTranslation(labelKey) : id }
}

/** What is read out of a view. Where the label only repeats its identifier, the texts that stand in it name it. */
export const spokenLabel = (label?: string, id?: string) =>
  label?.includes('_') && id?.startsWith(label) ? undefined : label
