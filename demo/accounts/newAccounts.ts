// Accounts that viewers have made, and passwords that they have changed. They last as long as the other documents, under
// a name that no address reaches.
import { scryptSync } from 'node:crypto'
import { mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

const fileIn = (dataFolder: string) => join(dataFolder, 'users', 'passwords.txt')

const digestOf = (username: string, password: string) => scryptSync(password, username, 32).toString('hex')

/** The digests of the passwords, by user name. */
function read(dataFolder: string): Record<string, string> {
  try {
    return JSON.parse(readFileSync(fileIn(dataFolder), 'utf8'))
  } catch {
    return {}
  }
}

/** Undefined for an account that nobody has made or changed. */
export function matchesSavedPassword(dataFolder: string, username: string, password: string): boolean | undefined {
  const digests = read(dataFolder)
  return Object.hasOwn(digests, username) ? digests[username] === digestOf(username, password) : undefined
}

/** Without a pause between reading and writing, so that no account is lost. */
function change(dataFolder: string, digests: Record<string, string | undefined>): void {
  const file = fileIn(dataFolder)
  mkdirSync(join(dataFolder, 'users'), { recursive: true })
  writeFileSync(`${file}.new`, JSON.stringify({ ...read(dataFolder), ...digests }))
  renameSync(`${file}.new`, file)
}

export const savePassword = (dataFolder: string, username: string, password: string): void =>
  change(dataFolder, { [username]: digestOf(username, password) })

/** The name of the folder that holds the account's documents. */
export const accountFolder = (username: string) => username.replace(/[^A-Za-z0-9]/g, '')

/** Its documents stay until somebody takes the name again: other devices find there that it was deleted. */
export const removeAccount = (dataFolder: string, username: string): void =>
  change(dataFolder, { [username]: undefined })

/** Without what an earlier owner of the name has left. */
export function addAccount(dataFolder: string, username: string, password: string): void {
  const folder = accountFolder(username)
  if (folder) rmSync(join(dataFolder, 'users', folder), { recursive: true, force: true })
  savePassword(dataFolder, username, password)
}

/** By the name of its folder, which has only letters and digits. */
export const hasNewAccount = (dataFolder: string, folder: string): boolean =>
  Object.keys(read(dataFolder)).some(username => accountFolder(username) === folder)
