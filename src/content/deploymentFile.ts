import { getCorrectStoragePrefixForFiles } from '../app/items/storagePrefix'

/** The address of a file in the deployment's folder. An id is one segment, so it can't lead to another folder. */
export const deploymentFile = (...segments: string[]): string =>
  getCorrectStoragePrefixForFiles({ fileUrl: segments.map(encodeURIComponent).join('/') })
