// The image resizer. It draws images from their file names, unless they are in demo/art.

import { ART_FOLDER, readFileInFolder } from '../files'
import type { DemoRequest, DemoResponse, DemoRoute } from '../http'
import { decodePath, mimeTypeOf } from '../http'
import { drawArtwork } from './artwork'
import { findImageSubject, type ImageSubject } from './imageSubjects'
import { isVariant, VARIANT_ASPECT_RATIOS, type Variant } from './titleArt'
import { toWebP } from './webp'

const LARGEST_SIDE = 3840
const DEFAULT_HEIGHT = 800
const MAX_CACHED_IMAGES = 3000
// Longer titles are cut off, because the time to break them into lines increases steeply.
const MAX_TITLE_LENGTH = 100

// The kind of subject that the images in a folder show. Other folders have images of titles.
const KIND_BY_FOLDER = new Map<string, ImageSubject['kind']>([
  ['actors', 'person'],
  ['channels', 'channel'],
  ['radios', 'channel'],
  ['cams', 'channel'],
  ['providers', 'channel'],
])

type ImageResponse = Pick<DemoResponse, 'type' | 'body'>

const cachedImages = new Map<string, Promise<ImageResponse>>()

function parseSide(value: string | null): number | undefined {
  const side = Math.round(Number(value))
  return side > 0 ? Math.min(side, LARGEST_SIDE) : undefined
}

function sizeOf(query: URLSearchParams, aspectRatio: number): { width: number; height: number } {
  const [width, height] = [parseSide(query.get('w')), parseSide(query.get('h'))]
  if (width) return { width, height: height ?? Math.max(1, Math.round(width / aspectRatio)) }
  const given = height ?? DEFAULT_HEIGHT
  return { width: Math.max(1, Math.round(given * aspectRatio)), height: given }
}

// The path of the requested image. It comes from the parameter `img` if that has a URL.
function pathOf({ query, origin }: DemoRequest, stored: string): string {
  const address = query.get('img')
  if (!address || !URL.canParse(address, origin)) return stored
  return decodePath(new URL(address, origin).pathname) ?? ''
}

// The application's default avatars are in demo/art.
const avatarAt = (path: string) =>
  path.includes('/ProfileImages/') && (path.endsWith('/46.png') ? 'avatar-kids.svg' : 'avatar-dusk.svg')

// Lettering stays SVG, which remains sharp at any size.
const encodeImage = async (drawing: string, isLettering: boolean): Promise<ImageResponse> =>
  isLettering ? { type: mimeTypeOf('.svg'), body: drawing } : { type: mimeTypeOf('.webp'), body: await toWebP(drawing) }

async function resizedFile(file: string, query: URLSearchParams): Promise<ImageResponse | undefined> {
  const drawing = (await readFileInFolder(ART_FOLDER, file))?.toString()
  const [size, width, height] = /width="(\d+)" height="(\d+)"/.exec(drawing ?? '') ?? []
  if (!drawing || !size) return undefined
  const requestedSize = sizeOf(query, Number(width) / Number(height))
  const resized = drawing.replace(size, `width="${requestedSize.width}" height="${requestedSize.height}"`)
  return encodeImage(resized, /^(logo|icon|favicon)/.test(file))
}

// The preview images that a stream server has for each moment of a channel.
const channelStill = (path: string, moment: string) => {
  const [, channel, time] = /\/media\/live\/(.+)\/(preview|\d+)\.\w+$/.exec(path) ?? []
  return (
    channel && {
      subject: { title: `${channel} ${time === 'preview' ? moment : time}`, kind: 'title' as const },
      variant: 'still' as const,
    }
  )
}

function imageAt(path: string): { subject: ImageSubject; variant: Variant } {
  const [folder = '', file = ''] = path.split(/\/(?:images\/)?/).slice(-2)
  const name = file.replace(/\.\w+$/, '')
  const [, stem = name, last = ''] = /^(.+)-(\w+)$/.exec(name) ?? []
  const kind = KIND_BY_FOLDER.get(folder) ?? 'title'
  if (isVariant(last)) return { subject: findImageSubject(stem, kind), variant: last }
  return { subject: findImageSubject(name, kind), variant: kind === 'title' ? 'widescreen' : 'square' }
}

function draw(path: string, query: URLSearchParams): Promise<ImageResponse> {
  const { subject, variant: requestedVariant } = channelStill(path, query.get('t') ?? '') || imageAt(path)
  // Heroes request a poster by its width alone. They show the title themselves, so such an image has no lettering.
  const variant = requestedVariant === 'poster' && query.has('w') && !query.has('h') ? 'keyart' : requestedVariant
  const shortenedSubject = { ...subject, title: subject.title.slice(0, MAX_TITLE_LENGTH) }
  const blur = query.get('blur') === 'true' ? 20 : Number(query.get('blur')) || 0
  const size = { ...sizeOf(query, VARIANT_ASPECT_RATIOS[variant]), blur }
  const key = JSON.stringify([shortenedSubject, variant, size])
  const image =
    cachedImages.get(key) ??
    drawArtwork(shortenedSubject, variant, size).then(drawing => encodeImage(drawing, variant === 'logo'))
  cachedImages.set(key, image)
  if (cachedImages.size > MAX_CACHED_IMAGES) cachedImages.delete(cachedImages.keys().next().value!)
  return image
}

async function respondWithImage(request: DemoRequest, stored = ''): Promise<DemoResponse | undefined> {
  // Stored images are in folders named "images".
  if (!request.query.has('img') && !stored.includes('/images/')) return undefined
  const path = pathOf(request, stored)
  const file = avatarAt(path) || /^\/content\/art\/([^/]+)$/.exec(path)?.[1]
  const image = file ? await resizedFile(file, request.query) : await draw(path, request.query)
  return image && { ...image, headers: { 'Cache-Control': 'public, max-age=3600' } }
}

export const imageRoutes: DemoRoute[] = [{ path: /^\/resizer(?:\/(.*))?$/, respond: respondWithImage }]
