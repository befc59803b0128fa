/*
 * Reads the demo's files and keeps their contents in memory until they change. A path is first
 * checked as text, then resolved to its real location, and only then compared with the cache.
 * `readData` builds on this for JSON, but throws where `readFileInFolder` gives undefined, because
 * its callers can't do without the file.
 */
import { readFile, realpath, stat } from 'node:fs/promises'
import { join, sep } from 'node:path'
import { fileURLToPath } from 'node:url'

export const DATA_FOLDER = fileURLToPath(new URL('./data', import.meta.url))
export const ART_FOLDER = fileURLToPath(new URL('./art', import.meta.url))

const cache = new Map<string, { changed: number; content: Buffer }>()

// `path` may come from a request, so hidden files, ".." and links out of the folder give undefined.
export async function readFileInFolder(folder: string, path: string): Promise<Buffer | undefined> {
  if (/(^|[\\/])\.|\0/.test(path)) return undefined
  try {
    const root = await realpath(folder)
    const file = await realpath(join(root, path))
    // With the separator, a neighbouring folder such as "data-old" doesn't count as part of
    // "data".
    if (!file.startsWith(root + sep)) return undefined
    const stats = await stat(file)
    if (!stats.isFile()) return undefined
    const cached = cache.get(file)
    // Returning the same buffer matters, because http.ts finds the compressed copy by it.
    if (cached?.changed === stats.mtimeMs) return cached.content
    const content = await readFile(file)
    cache.set(file, { changed: stats.mtimeMs, content })
    return content
  } catch {
    return undefined
  }
}

export async function readData<T>(path: string): Promise<T> {
  const content = await readFileInFolder(DATA_FOLDER, path)
  if (!content) throw new Error(`demo/data has no ${path}`)
  // Parsed on each call, so callers get objects of their own.
  return JSON.parse(content.toString())
}
