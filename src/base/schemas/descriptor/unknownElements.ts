// Finds the entries of screens that contain no known element, usually because its name is misspelt.
import { isPlainObject, type PlainObject } from '../values'
import { contentElementSchemas, heroElementSchemas } from './entries'
import { HeaderSchema } from './header'

const { type, ...headerSchemas } = HeaderSchema.shape

/** The names of the elements that each section of a screen can have. */
export const ELEMENT_NAMES = {
  header: Object.keys(headerSchemas),
  hero: Object.keys(heroElementSchemas),
  content: [...Object.keys(contentElementSchemas), 'castoolavast'],
}

/** Describes the unknown elements of a received descriptor for the operator, each with its path. */
export function unknownElements(descriptor: object): string[] {
  const mistakes: string[] = []
  const screens = ['screens', 'extrascreens'].flatMap(list => recordsIn(descriptor, list))
  for (const { record: screen, path } of screens) {
    for (const [section, known] of Object.entries(ELEMENT_NAMES)) {
      for (const entry of recordsIn(screen, section)) {
        const place = `the "${section}" of the screen "${screen.type}" (${path}.${entry.path})`
        for (const name of unknownNames(entry.record, known)) mistakes.push(`Unknown element "${name}" in ${place}`)
      }
    }
  }
  return mistakes
}

function recordsIn(parent: object, key: string): { record: PlainObject; path: string }[] {
  const list = (parent as PlainObject)[key]
  if (!Array.isArray(list)) return []
  return list.flatMap((record, index) => (isPlainObject(record) ? { record, path: `${key}[${index}]` } : []))
}

function unknownNames(entry: PlainObject, known: readonly string[]): string[] {
  // A descriptor that was already corrected has entries of another form (`ScreenElement`), and was checked before.
  if ('styling' in entry) return []
  const names = Object.keys(entry).filter(name => isPlainObject(entry[name]))
  return names.some(name => known.includes(name)) ? [] : names
}
