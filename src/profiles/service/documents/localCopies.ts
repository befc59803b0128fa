// What phones, tablets and browsers read while they are offline: each document as the storage last had it.
// A copy is a convenience, so no failure reaches a caller.
import { isMobile, isWeb } from '../../../app/device/platform'
import { belongsToCurrentService, serviceLabel } from '../../../app/operator/serviceLabel'
import { documents } from '../../../host/stored/documents'
import { documentFile } from './fileNames'

/** A profile's data document; without a profile, the account's list of them. */
export type DocumentRef = { owner: string; profileId?: string }

export const keepsLocalCopies = () => isMobile() || isWeb()

// A user name is typed by anybody, and becomes part of a file name.
const safeName = (name: string) => name.replace(/[^A-Za-z0-9._@-]/gu, sign => percentEncoded(sign))
const percentEncoded = (sign: string) =>
  Array.from(new TextEncoder().encode(sign), byte => `%${byte.toString(16).toUpperCase().padStart(2, '0')}`).join('')

const fileOf = ({ owner, profileId }: DocumentRef) => safeName(`${owner}-${documentFile(profileId)}`)

export async function readLocalCopy(ref: DocumentRef): Promise<unknown> {
  try {
    const kept = keepsLocalCopies() && JSON.parse((await documents.read(fileOf(ref))) ?? 'null')
    if (!kept || !belongsToCurrentService(kept)) return undefined
    const { service, ...document } = kept
    return document
  } catch {
    return undefined
  }
}

export async function writeLocalCopy(ref: DocumentRef, document: object): Promise<void> {
  try {
    if (keepsLocalCopies()) await documents.write(fileOf(ref), JSON.stringify({ ...document, service: serviceLabel() }))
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
