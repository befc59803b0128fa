// Reads files of one folder, and nothing outside of it.
import { readFile, realpath, stat } from 'node:fs/promises'
import { join, sep } from 'node:path'
import { fileURLToPath } from 'node:url'

export const DATA_FOLDER = fileURLToPath(new URL('./data', import.meta.url))
export const ART_FOLDER = fileURLToPath(new URL('./art', import.meta.url))

const known = new Map<string, { changed: number; content: Buffer }>()

// `path` may come from a request: hidden names, ".." in any form and links that lead out find nothing.
export async function readFileInFolder(folder: string, path: string): Promise<Buffer | undefined> {
  if (/(^|[\\/])\.|\0/.test(path)) return undefined
  try {
    const root = await realpath(folder)
    const file = await realpath(join(root, path))
    if (!file.startsWith(root + sep)) return undefined
    const facts = await stat(file)
    if (!facts.isFile()) return undefined
    const before = known.get(file)
    if (before?.changed === facts.mtimeMs) return before.content
    const content = await readFile(file)
    known.set(file, { changed: facts.mtimeMs, content })
    return content
  } catch {
    return undefined
  }
}

export async function readData<T>(path: string): Promise<T> {
  const content = await readFileInFolder(DATA_FOLDER, path)
  if (!content) throw new Error(`The demo data lack ${path}`)
  return JSON.parse(content.toString())
}
