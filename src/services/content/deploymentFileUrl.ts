import { getCorrectStoragePrefixForFiles } from '../../base/app/items/storagePrefix'

/** The URL of a file in the deployment's folder. Segments are encoded, because an id may contain a slash. */
export const deploymentFileUrl = (...segments: string[]): string =>
  getCorrectStoragePrefixForFiles({ fileUrl: segments.map(encodeURIComponent).join('/') })
