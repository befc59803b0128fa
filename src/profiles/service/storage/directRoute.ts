// Storage without a backend in between: files are read at their public address, and written by S3 requests that the
// application signs itself.
import { fetchWithTimeout } from '../../../app/fetchWithTimeout'
import { addresses } from '../../../app/globals'
import { serviceLabel } from '../../../app/serviceLabel'
import { appStore } from '../../../app/stores/appStore'
import { profileSettings } from '../profileSettings'

/** Each letter and digit of the user name is one level. */
export const getUserPath = (owner: string) => `users/${[...owner.replace(/[^A-Za-z0-9]/g, '')].join('/')}`

export function getDirectFileUrl(owner: string, fileName: string): string {
  const { hostname = '', region = '' } = appStore.getState().application.storage?.service ?? {}
  const template = addresses().profileBucket || `https://${hostname}/{bucket}/`
  return `${template.replace('{region}', region).replace('{bucket}', serviceLabel())}${getUserPath(owner)}/${fileName}`
}

/** Writes the file, or deletes it when there is no body. */
export async function signedRequest(fileName: string, owner: string, body?: string): Promise<Response> {
  const { accessKeyId, secretAccessKey } = profileSettings()
  if (!accessKeyId || !secretAccessKey) throw new Error('No key pair for the profile storage')
  const { hostname = '', label = '', region } = appStore.getState().application.storage?.service ?? {}
  const { AwsV4Signer } = await import('aws4fetch')
  const { url, method, headers } = await new AwsV4Signer({
    url: `https://${hostname.replace(`${label}.`, '')}/${label}/${getUserPath(owner)}/${fileName}`,
    service: 's3',
    region,
    accessKeyId,
    secretAccessKey,
    ...(body === undefined
      ? { method: 'DELETE' }
      : // Every client of this route reads by the public address.
        { method: 'PUT', body, headers: { 'Content-Type': 'application/json', 'x-amz-acl': 'public-read' } }),
  }).sign()
  return fetchWithTimeout(url.href, { method, headers, body })
}
