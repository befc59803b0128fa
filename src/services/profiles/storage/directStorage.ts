// Storage without a backend: files are read at their public URL, and written by S3 requests that the application signs
// itself.

import { serviceTimeMs, syncServiceTime } from '../../../base/app/clocks/serviceClock'
import { addresses } from '../../../base/app/deployment/globals'
import { serviceSlug } from '../../../base/app/operator/serviceSlug'
import { appStore } from '../../../base/app/stores/appStore'
import { deploymentProfileConfig } from '../deploymentProfileConfig'
import type { SignedStorage } from './signedRequest'

/** Each ASCII letter and digit of the user name is one folder level. */
export const getUserPath = (owner: string) => `users/${[...owner.replace(/[^A-Za-z0-9]/g, '')].join('/')}`

export function getDirectFileUrl(owner: string, fileName: string): string {
  const { hostname = '', region = '' } = appStore.getState().application.storage?.service ?? {}
  const template = addresses().profileBucket || `https://${hostname}/{bucket}/`
  return `${template.replace('{region}', region).replace('{bucket}', serviceSlug())}${getUserPath(owner)}/${fileName}`
}

/** Signs S3 requests: with a body they write a file, without one they delete it. */
export const directStorage: SignedStorage = {
  name: 'Direct',
  async sign(fileName, owner, body) {
    const { accessKeyId, secretAccessKey } = deploymentProfileConfig()
    if (!accessKeyId || !secretAccessKey) throw new Error('No key pair for the profile storage')
    const { hostname = '', label = '', region } = appStore.getState().application.storage?.service ?? {}
    const { AwsV4Signer } = await import('aws4fetch')
    const { url, method, headers } = await new AwsV4Signer({
      url: `https://${hostname.replace(`${label}.`, '')}/${label}/${getUserPath(owner)}/${fileName}`,
      service: 's3',
      region,
      accessKeyId,
      secretAccessKey,
      datetime: new Date(serviceTimeMs()).toISOString().replace(/[:-]|\.\d{3}/g, ''),
      ...(body === undefined
        ? { method: 'DELETE' }
        : // The file must be public, because it is read without a signature.
          { method: 'PUT', body, headers: { 'Content-Type': 'application/json', 'x-amz-acl': 'public-read' } }),
    }).sign()
    return [url.href, { method, headers, body }]
  },
  // S3 rejects requests that were signed with a wrong time. The next signature uses the right one if the response
  // contains it.
  async renewSignature(_fileName, _owner, refusal) {
    const [, serverTime = ''] = /<ServerTime>([^<]+)</.exec(await refusal.clone().text()) ?? []
    const serverTimeMs = Date.parse(serverTime)
    if (Number.isNaN(serverTimeMs)) return false
    syncServiceTime(serverTimeMs)
    return true
  },
}
