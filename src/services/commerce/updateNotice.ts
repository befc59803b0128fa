// Reads the file with which the operator announces a newer build.

import { getCorrectStoragePrefixForFiles } from '../../base/app/items/storagePrefix'
import { fetchWithTimeout } from '../../base/app/requests/fetchWithTimeout'
import { appStore } from '../../base/app/stores/appStore'
import { isPlainObject } from '../../base/schemas/values'

export type UpdateNotice = { title: string; sub: string }

const DEFAULT_NOTICE: UpdateNotice = {
  title: 'App Update available, your TV Application just got better',
  sub: 'Ready to install',
}

/** Undefined without a notice, or if the file can't be read. */
export async function getUpdateNotice(): Promise<UpdateNotice | undefined> {
  const { client, deployment } = appStore.getState().application
  try {
    const fileUrl = `${client}/${deployment}/messages/0_ota.json`
    const response = await fetchWithTimeout(getCorrectStoragePrefixForFiles({ fileUrl }), { cache: 'no-cache' })
    const notice: unknown = response.ok ? await response.json() : null
    if (notice === null) return undefined
    const { title, sub } = isPlainObject(notice) ? notice : {}
    return {
      title: typeof title === 'string' && title ? title : DEFAULT_NOTICE.title,
      sub: typeof sub === 'string' && sub ? sub : DEFAULT_NOTICE.sub,
    }
  } catch {
    return undefined
  }
}
