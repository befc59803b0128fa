// The picture resizer. There are no photographs: it draws what the name of a picture says, at the asked size.

import { ART_FOLDER, readFileInFolder } from '../files'
import type { DemoRequest, DemoResponse, DemoRoute } from '../http'
import { decodePath, mimeTypeOf } from '../http'
import { drawArtwork } from './artwork'
import { type PictureSubject, subjectOfPicture } from './pictureSubjects'
import { toWebP } from './raster'
import { isVariant, VARIANTS, type Variant } from './titleArt'

const LARGEST_SIDE = 3840
const USUAL_HEIGHT = 800
const REMEMBERED_PICTURES = 3000
// The work of fitting a title into lines grows steeply with its words.
const LONGEST_TITLE = 100

// What the folders of a deployment hold; all others hold titles.
const KINDS = new Map<string, PictureSubject['kind']>([
  ['actors', 'person'],
  ['channels', 'channel'],
  ['radios', 'channel'],
  ['cams', 'channel'],
  ['providers', 'channel'],
])

type Picture = Pick<DemoResponse, 'type' | 'body'>

const drawn = new Map<string, Promise<Picture>>()

function sideOf(value: string | null): number | undefined {
  const side = Math.round(Number(value))
  return side > 0 ? Math.min(side, LARGEST_SIDE) : undefined
}

function sizeOf(query: URLSearchParams, shape: number): { width: number; height: number } {
  const [width, height] = [sideOf(query.get('w')), sideOf(query.get('h'))]
  if (width) return { width, height: height ?? Math.max(1, Math.round(width / shape)) }
  const given = height ?? USUAL_HEIGHT
  return { width: Math.max(1, Math.round(given * shape)), height: given }
}

// The path of the picture, whether it is stored here or has an address of its own.
function pathOf({ query, origin }: DemoRequest, stored: string): string {
  const address = query.get('img')
  if (!address || !URL.canParse(address, origin)) return stored
  return decodePath(new URL(address, origin).pathname) ?? ''
}

// The application's own avatars, one for children and one for everybody else, stand among the drawings too.
const avatarAt = (path: string) =>
  path.includes('/ProfileImages/') && (path.endsWith('/46.png') ? 'avatar-kids.svg' : 'avatar-dusk.svg')

// Lettering alone stays a drawing, sharp on every screen. All others are sent as a real resizer does.
const finished = async (drawing: string, isLettering: boolean): Promise<Picture> =>
  isLettering ? { type: mimeTypeOf('.svg'), body: drawing } : { type: mimeTypeOf('.webp'), body: await toWebP(drawing) }

async function resizedFile(file: string, query: URLSearchParams): Promise<Picture | undefined> {
  const drawing = (await readFileInFolder(ART_FOLDER, file))?.toString()
  const [size, width, height] = /width="(\d+)" height="(\d+)"/.exec(drawing ?? '') ?? []
  if (!drawing || !size) return undefined
  const asked = sizeOf(query, Number(width) / Number(height))
  const resized = drawing.replace(size, `width="${asked.width}" height="${asked.height}"`)
  return finished(resized, /^(logo|icon|favicon)/.test(file))
}

// The stills that a channel stores beside its stream: one for each moment.
const channelStill = (path: string, moment: string) => {
  const [, channel, time] = /\/media\/live\/(.+)\/(preview|\d+)\.\w+$/.exec(path) ?? []
  return (
    channel && {
      pictured: { title: `${channel} ${time === 'preview' ? moment : time}`, kind: 'title' as const },
      variant: 'still' as const,
    }
  )
}

function pictureAt(path: string): { pictured: PictureSubject; variant: Variant } {
  const [folder = '', file = ''] = path.split(/\/(?:images\/)?/).slice(-2)
  const name = file.replace(/\.\w+$/, '')
  const [, stem = name, last = ''] = /^(.+)-(\w+)$/.exec(name) ?? []
  const kind = KINDS.get(folder) ?? 'title'
  if (isVariant(last)) return { pictured: subjectOfPicture(stem, kind), variant: last }
  return { pictured: subjectOfPicture(name, kind), variant: kind === 'title' ? 'widescreen' : 'square' }
}

function draw(path: string, query: URLSearchParams): Promise<Picture> {
  const { pictured: named, variant: asked } = channelStill(path, query.get('t') ?? '') || pictureAt(path)
  // Tiles ask for both sides. A hero asks by the width alone, however small the phone, and sets the title itself.
  const variant = asked === 'poster' && query.has('w') && !query.has('h') ? 'keyart' : asked
  const pictured = { ...named, title: named.title.slice(0, LONGEST_TITLE) }
  const blur = query.get('blur') === 'true' ? 20 : Number(query.get('blur')) || 0
  const size = { ...sizeOf(query, VARIANTS[variant]), blur }
  const key = JSON.stringify([pictured, variant, size])
  const picture =
    drawn.get(key) ?? drawArtwork(pictured, variant, size).then(drawing => finished(drawing, variant === 'logo'))
  drawn.set(key, picture)
  if (drawn.size > REMEMBERED_PICTURES) drawn.delete(drawn.keys().next().value!)
  return picture
}

async function answer(call: DemoRequest, stored = ''): Promise<DemoResponse | undefined> {
  // A stored picture lies in the folder of its type, and nowhere else.
  if (!call.query.has('img') && !stored.includes('/images/')) return undefined
  const path = pathOf(call, stored)
  const file = avatarAt(path) || /^\/content\/art\/([^/]+)$/.exec(path)?.[1]
  const picture = file ? await resizedFile(file, call.query) : await draw(path, call.query)
  return picture && { ...picture, headers: { 'Cache-Control': 'public, max-age=3600' } }
}

export const pictureRoutes: DemoRoute[] = [{ path: /^\/resizer(?:\/(.*))?$/, answer }]
