// Turns a drawing into the WebP that a real resizer sends: for each SVG the viewer's browser would build a document.
import { createHash } from 'node:crypto'
import { mkdir, readFile, rename, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import sharp from 'sharp'

// Named after the drawing, so a changed one gets a new picture. Every operator on this machine shares them.
const KEPT = fileURLToPath(new URL('../../node_modules/.cache/demo-pictures', import.meta.url))

export async function toWebP(drawing: string): Promise<Buffer> {
  const file = join(KEPT, `${createHash('sha256').update(drawing).digest('hex').slice(0, 32)}.webp`)
  const kept = await readFile(file).catch(() => undefined)
  if (kept) return kept
  const picture = await sharp(Buffer.from(drawing)).webp({ quality: 95 }).toBuffer()
  await keep(file, picture).catch(() => {})
  return picture
}

// Never half a file, also while another operator reads it.
async function keep(file: string, picture: Buffer) {
  const own = `${file}.${process.pid}`
  await mkdir(KEPT, { recursive: true })
  await writeFile(own, picture)
  await rename(own, file)
}
