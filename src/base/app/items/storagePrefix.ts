// Addresses of the operator's files and images.
import { pixelDensity } from '../../host/window/windowSize'
import { addresses, getGlobals } from '../deployment/globals'
import { isTV, isWebBased, isWebTV } from '../device/platform'
import { appStore } from '../stores/appStore'
import { performanceStore } from '../stores/performanceStore'
import { getContentAdapter, getSubItemAdapter, hasContentAdapter, hasSubItemAdapter } from './contentAdapters'
import { contentTypeToNavKey, getTypeConfig } from './contentTypes'

export type ImageUrlRequest = {
  /** A file on the device, an absolute address, or a name in the deployment's folder. */
  imageUrl?: string | null
  /** In CSS pixels; 0 means any size. */
  width?: number
  height?: number
  format?: string
  /** Selects the folder of an image that is given by its name. */
  contentType?: string
  aspectRatio?: string
  /** A number sets the strength of the blur. */
  blur?: boolean | number
  fromDeployment?: boolean
}

/** The URL of an image or, without `imageUrl`, of the storage folder. */
export function getCorrectStoragePrefix(request: ImageUrlRequest): string {
  const { imageUrl, contentType, fromDeployment = true } = request
  if (!imageUrl) return bucketAddress(fromDeployment) ?? ''
  if (imageUrl.includes('file://') || imageUrl.startsWith('blob:')) return imageUrl
  if (isProfileImage(imageUrl)) return profileImageAddress(imageUrl, request)

  const { ResizerBase } = getGlobals()
  if (/https?:\/\//.test(imageUrl)) {
    if (isResized(imageUrl, ResizerBase)) return imageUrl
    return `${ResizerBase}?img=${encodeURIComponent(imageUrl)}${sizeQuery(request)}${formatQuery(request)}`
  }
  const folder = bucketFolder(true)
  if (!folder) return ''
  // Names aren't encoded, but a browser would treat "#" as the start of a fragment.
  const name = nameInFolder(imageUrl, contentType).replaceAll('#', '%23')
  return `${ResizerBase}/${folder}/${name}?storage=object${sizeQuery(request)}${formatQuery(request)}`
}

/** Returns the name unchanged if the descriptor doesn't say where files are stored. */
export function getCorrectStoragePrefixForFiles<Name extends string | undefined>(file: {
  fromDeployment?: boolean
  fileUrl: Name
}): string | Name {
  const bucket = bucketAddress(file.fromDeployment ?? true)
  return bucket === undefined ? file.fileUrl : bucket + (file.fileUrl ?? '')
}

function bucketAddress(ofDeployment: boolean): string | undefined {
  const folder = bucketFolder(ofDeployment)
  return folder && `${addresses().storageCdn}/${folder}/`
}

// The storage folder of the deployment or of its service.
function bucketFolder(ofDeployment: boolean): string | undefined {
  const { client, deployment, branding, storage } = appStore.getState().application
  const region = (ofDeployment ? storage?.deployment : storage?.service)?.region
  const names = ofDeployment ? [client, deployment] : [client, deployment, branding?.service]
  return region && names.every(Boolean) ? `${region}/${encodeURIComponent(names.join('-').toLowerCase())}` : undefined
}

function isResized(imageUrl: string, resizer: string): boolean {
  return [resizer, addresses().production.resizerBase].some(base => base !== '' && imageUrl.includes(base))
}

function nameInFolder(name: string, contentType: string | undefined): string {
  if (name.includes('/images/')) {
    const segments = name.split('/')
    return segments.slice(Math.max(segments.indexOf('images') - 1, 0)).join('/')
  }
  const folder = contentType && convertScreenNameToImageType(contentType)
  return folder ? `${folder}/images/${name}` : name
}

// The image folder of a content type, or of the type that a season or unit belongs to.
function convertScreenNameToImageType(type: string): string {
  if (type === 'Actors') return 'actors'
  const contentType = hasSubItemAdapter(type) ? getSubItemAdapter(type).parentContentType : type
  // `contentType` may also be the name of a route.
  if (hasContentAdapter(contentType)) return getContentAdapter(contentType).config.contentKey
  return contentTypeToNavKey.has(contentType) ? getTypeConfig(contentType).contentKey : ''
}

const BLUR_STRENGTH_CAP = 100
const BLUR_SIZE_FACTOR = 0.25

function blurValue({ blur }: ImageUrlRequest): string {
  if (typeof blur === 'number') return blur > 0 ? String(Math.min(blur, BLUR_STRENGTH_CAP)) : ''
  return blur ? 'true' : ''
}

function formatQuery(request: ImageUrlRequest): string {
  const blur = blurValue(request)
  return `&format=${request.format ?? 'webp'}${blur && `&blur=${blur}`}`
}

function sizeQuery(request: ImageUrlRequest): string {
  const { width, height } = pixelSize(request, blurValue(request) !== '')
  return (width > 0 ? `&w=${width}` : '') + (height > 0 ? `&h=${height}` : '')
}

// Blurred images are requested with a quarter of the width and height.
function pixelSize({ width = 0, height = 0 }: ImageUrlRequest, blurred: boolean) {
  const { imageResolutionScale } = performanceStore.getState().flags
  const factor = (blurred ? BLUR_SIZE_FACTOR : 1) * pixelFactor() * imageResolutionScale
  return snapToBreakpoint(width * factor, height * factor)
}

function pixelFactor(): number {
  if (isWebTV()) return 1
  const density = pixelDensity() || 1
  if (isWebBased()) return Math.min(density, 2)
  return isTV() ? density : Math.min(density, 1.5)
}

const steps = (from: number, to: number, by: number) =>
  Array.from({ length: (to - from) / by + 1 }, (_, i) => from + i * by)

const SIZE_LADDER = [
  ...steps(32, 512, 32),
  ...steps(576, 1024, 64),
  ...steps(1152, 2048, 128),
  ...steps(2304, 3840, 256),
]
const LARGEST_SIZE = 3840
// The fraction by which a size may exceed a step and still be rounded down to it.
const SNAP_DOWN_TOLERANCE = 0

const snap = (size: number) => SIZE_LADDER.find(step => size <= step * (1 + SNAP_DOWN_TOLERANCE)) ?? LARGEST_SIZE

/** The longer side becomes one of the sizes in `SIZE_LADDER`, and the shorter one follows from the aspect ratio. */
export function snapToBreakpoint(width: number, height: number): { width: number; height: number } {
  const [hasWidth, hasHeight] = [width, height].map(side => Number.isFinite(side) && side > 0)
  if (!hasWidth || !hasHeight) return { width: hasWidth ? snap(width) : 0, height: hasHeight ? snap(height) : 0 }

  const long = snap(Math.max(width, height))
  const exact = (long * Math.min(width, height)) / Math.max(width, height)
  const rounding = Math.min(4, Math.max(1, Math.round(exact * 0.02)))
  const short = Math.min(long, Math.round(exact / rounding) * rounding)
  return width >= height ? { width: long, height: short } : { width: short, height: long }
}

// Profile images may come from a service that resizes images itself, with the size in the path.
function isProfileImage(url: string): boolean {
  const { profileImages } = addresses()
  return profileImages !== '' && url.includes(profileImages)
}

function profileImageAddress(url: string, request: ImageUrlRequest): string {
  const { width = 0, height = 0, aspectRatio } = request
  const folder = ['/cdn/', '/img/'].find(name => url.includes(name))
  const isSized = folder !== undefined && (Boolean(aspectRatio) || (width > 0 && height > 0))

  let address = `${url}.webp`
  if (folder) {
    const [head, path] = [url.slice(0, url.indexOf(folder)), url.slice(url.indexOf(folder) + folder.length)]
    const size = pixelSize(request, false)
    if (isSized) address = `${head}/cdn/${size.width}x${size.height}/9/${folder === '/cdn/' ? 'cdn/' : ''}${path}.webp`
    else address = `${head}/cdn/${folder === '/img/' ? 'img/' : ''}${path}`
  }
  if (!blurValue(request)) return address
  const resized = `${getGlobals().ResizerBase}?img=${encodeURIComponent(address)}`
  return resized + (isSized ? sizeQuery(request) : '') + formatQuery(request)
}
