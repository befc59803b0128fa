import { getCorrectStoragePrefixForFiles } from '../../base/app/items/storagePrefix'

/** The URL of a file in the deployment's folder. Segments are encoded, so an id can't lead to another folder. */
export const deploymentFileUrl = (...segments: string[]): string =>
  getCorrectStoragePrefixForFiles({ fileUrl: segments.map(encodeURIComponent).join('/') })
