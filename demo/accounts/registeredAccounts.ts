// Registered accounts, and changed passwords of built-in ones. They are stored beside the documents, in a file that no
// URL reaches.
import { scryptSync } from 'node:crypto'
import { mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

const fileIn = (dataFolder: string) => join(dataFolder, 'users', 'passwords.txt')

const digestOf = (username: string, password: string) => scryptSync(password, username, 32).toString('hex')

/** Password digests by user name. */
function readDigests(dataFolder: string): Record<string, string> {
  try {
    return JSON.parse(readFileSync(fileIn(dataFolder), 'utf8'))
  } catch {
    return {}
  }
}

/** Undefined if no password is saved for this account. */
export function matchesSavedPassword(dataFolder: string, username: string, password: string): boolean | undefined {
  const digests = readDigests(dataFolder)
  return Object.hasOwn(digests, username) ? digests[username] === digestOf(username, password) : undefined
}

/** Reads and writes synchronously, so that simultaneous requests can't overwrite each other's changes. */
function updateDigests(dataFolder: string, digests: Record<string, string | undefined>): void {
  const file = fileIn(dataFolder)
  mkdirSync(join(dataFolder, 'users'), { recursive: true })
  writeFileSync(`${file}.new`, JSON.stringify({ ...readDigests(dataFolder), ...digests }))
  renameSync(`${file}.new`, file)
}

export const savePassword = (dataFolder: string, username: string, password: string): void =>
  updateDigests(dataFolder, { [username]: digestOf(username, password) })

/** The name of the folder that holds the account's documents. */
export const accountFolder = (username: string) => username.replace(/[^A-Za-z0-9]/g, '')

/**
 * Keeps the documents until the name is registered again: other devices find out from them that the account was
 * deleted.
 */
export const removeAccount = (dataFolder: string, username: string): void =>
  updateDigests(dataFolder, { [username]: undefined })

/** Also deletes the documents of an earlier account with this name. */
export function addAccount(dataFolder: string, username: string, password: string): void {
  const folder = accountFolder(username)
  if (folder) rmSync(join(dataFolder, 'users', folder), { recursive: true, force: true })
  savePassword(dataFolder, username, password)
}

/**
 * Whether this folder holds the documents of an account in the file: a registered one, or a built-in one with a new
 * password.
 */
export const isRegisteredAccountFolder = (dataFolder: string, folder: string): boolean =>
  Object.keys(readDigests(dataFolder)).some(username => accountFolder(username) === folder)
