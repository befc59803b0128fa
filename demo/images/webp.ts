// Converts drawings to WebP. SVG images would slow down the browser, which creates a document for each.
import { createHash } from 'node:crypto'
import { mkdir, readFile, rename, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import sharp from 'sharp'

// Files are named by the hash of their drawing.
const CACHE_FOLDER = fileURLToPath(new URL('../../node_modules/.cache/demo-pictures', import.meta.url))

export async function toWebP(drawing: string): Promise<Buffer> {
  const file = join(CACHE_FOLDER, `${createHash('sha256').update(drawing).digest('hex').slice(0, 32)}.webp`)
  const cached = await readFile(file).catch(() => undefined)
  if (cached) return cached
  const image = await sharp(Buffer.from(drawing)).webp({ quality: 95 }).toBuffer()
  await saveToCache(file, image).catch(() => {})
  return image
}

// Written to a temporary file first, so that another server doesn't read half a file.
async function saveToCache(file: string, image: Buffer) {
  const temporaryFile = `${file}.${process.pid}`
  await mkdir(CACHE_FOLDER, { recursive: true })
  await writeFile(temporaryFile, image)
  await rename(temporaryFile, file)
}
