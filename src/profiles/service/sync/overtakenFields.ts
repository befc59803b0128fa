// Which fields of a profile are written again after another device's late write has undone them. What somebody has
// changed since then stays: it is neither the value from before nor that of an older document.
import type { AllProfiles, Profile } from '../../../schemas/profiles'
import type { Change, Waiting } from './changes'
import { writesElsewhere } from './writtenChanges'

type FieldsChange = Extract<Change, { kind: 'profileChanged' }>

const profileOf = ({ id }: FieldsChange, { profiles }: AllProfiles) => profiles?.find(one => one.id === id)

/** A document that lacks a write which was known has older values too. They are no news. */
function isOlder(document: AllProfiles, known: Record<string, number>): boolean {
  const writes = writesElsewhere(document)
  return Object.entries(known).some(([writer, write]) => !(Number(writes[writer]) >= write))
}

/** What the change may touch: everything at first, and whatever is still as it was before when it comes back. */
export function fieldsDue(change: FieldsChange, document: AllProfiles): Profile {
  const { fields, known, shown } = change
  const profile: Record<string, unknown> = profileOf(change, document) ?? {}
  if (!known || isOlder(document, known.writes)) return fields
  const noNews: Record<string, unknown>[] = [fields, known.fields, shown ?? fields]
  const isDue = (key: string) => noNews.some(one => JSON.stringify(one[key]) === JSON.stringify(profile[key]))
  return Object.fromEntries(Object.entries(fields).filter(([key]) => isDue(key)))
}

/** The change as it is kept once it is applied to this document. */
export function withKnownFields(change: Waiting, document: AllProfiles): Waiting {
  if (change.kind !== 'profileChanged') return change
  const fields = fieldsDue(change, document)
  const found = Object.entries(profileOf(change, document) ?? {}).filter(([key]) => key in fields)
  return { ...change, fields, known: { fields: Object.fromEntries(found), writes: writesElsewhere(document) } }
}
