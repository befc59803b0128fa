// The device's copies of the documents, for when the storage can't be read.
import { isMobile, isWeb } from '../../../base/app/device/platform'
import { belongsToCurrentService, serviceSlug } from '../../../base/app/operator/serviceSlug'
import { documents } from '../../../base/host/stored/documents'
import { documentFile } from './fileNames'

/** Identifies a profile's data or, without a profile, the account's document. */
export type DocumentRef = { owner: string; profileId?: string }

export const keepsLocalCopies = () => isMobile() || isWeb()

// Escapes the user name, which becomes part of a file name.
const safeName = (name: string) => name.replace(/[^A-Za-z0-9._@-]/gu, char => percentEncoded(char))
const percentEncoded = (char: string) =>
  Array.from(new TextEncoder().encode(char), byte => `%${byte.toString(16).toUpperCase().padStart(2, '0')}`).join('')

const fileOf = ({ owner, profileId }: DocumentRef) => safeName(`${owner}-${documentFile(profileId)}`)

export async function readLocalCopy(ref: DocumentRef): Promise<unknown> {
  try {
    const stored = keepsLocalCopies() && JSON.parse((await documents.read(fileOf(ref))) ?? 'null')
    if (!stored || !belongsToCurrentService(stored)) return undefined
    const { service, ...document } = stored
    return document
  } catch {
    return undefined
  }
}

export async function writeLocalCopy(ref: DocumentRef, document: object): Promise<void> {
  try {
    if (keepsLocalCopies()) await documents.write(fileOf(ref), JSON.stringify({ ...document, service: serviceSlug() }))
  } catch {}
}

export async function removeLocalCopy(ref: DocumentRef): Promise<void> {
  if (keepsLocalCopies()) await documents.remove(fileOf(ref)).catch(() => {})
}

export async function removeLocalCopies(owner: string): Promise<void> {
  if (!keepsLocalCopies()) return
  try {
    const names = (await documents.names()).filter(name => name.startsWith(safeName(`${owner}-profile`)))
    await Promise.all(names.map(documents.remove))
  } catch {}
}
