// Stores how many credits each account has spent. The file is beside the account's documents, and no URL reaches it.
import { mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { accountFolder } from './registeredAccounts'

const fileOf = (dataFolder: string, username: string) =>
  join(dataFolder, 'users', accountFolder(username), 'credits-spent.txt')

export function creditsSpent(dataFolder: string, username: string): number {
  try {
    return Number(readFileSync(fileOf(dataFolder, username), 'utf8')) || 0
  } catch {
    return 0
  }
}

/** Reads and writes synchronously, so that two simultaneous requests can't spend the same credits. */
export function spendCredits(dataFolder: string, username: string, credits: number): void {
  const file = fileOf(dataFolder, username)
  mkdirSync(dirname(file), { recursive: true })
  writeFileSync(`${file}.new`, String(creditsSpent(dataFolder, username) + credits))
  renameSync(`${file}.new`, file)
}
