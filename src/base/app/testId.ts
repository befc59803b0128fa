// Identifiers of views for tests, and their labels for screen readers.
import { getTranslation } from './texts/texts'

type Part = string | number | null | undefined

export const slugify = (part: Part) =>
  String(part ?? '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '_')
    .replace(/^_|_$/g, '')

export const testID = (...parts: Part[]): string =>
  parts.map(part => (Number.isNaN(part) ? 'unknown' : slugify(part) || 'unknown')).join('_')

/** Without `labelKey`, the label is the identifier (see `spokenLabel`). */
export function a11yProps(parts: readonly Part[], labelKey?: string) {
  const id = testID(...parts)
  return { testID: id, accessibilityLabel: labelKey ? getTranslation(labelKey) : id }
}

/** Undefined for a label that repeats an identifier with "_": screen readers then read the texts inside the view. */
export const spokenLabel = (label?: string, id?: string) =>
  label?.includes('_') && id?.startsWith(label) ? undefined : label
