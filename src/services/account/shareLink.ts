// A link to a title: "?sharing=true&type=video&content=Movie&id=m1". `content` is the name of a content type or of its
// page.
import { getContentAdapter, hasContentAdapter } from '../../base/app/items/contentAdapters'
import { decodeValue, getQueryString } from '../../base/app/requests/queryString'
import { notificationStore } from '../../base/app/stores/notificationStore'
import { pageAddress, removeFromPageAddress } from '../../base/host/page'
import type { ContentTypeName } from '../../base/schemas/contentItem'

export type SharedTitle = { kind: string; contentType: ContentTypeName; contentId: string }

/**
 * Returns the title of the link that opened the page, and removes the link from the URL, so that a reload doesn't open
 * it again.
 */
export function takeSharedTitle(): SharedTitle | undefined {
  const { href = '' } = pageAddress() ?? {}
  const { share, type: kind = 'video', content = '', id = '' } = getQueryString(href)
  if (share === undefined && !href.includes('sharing=true')) return undefined
  removeFromPageAddress(['sharing', 'share', 'type', 'content', 'id'])
  if (!id || !hasContentAdapter(content)) return undefined
  const title = { contentType: getContentAdapter(content).type, contentId: decodeValue(id) }
  notificationStore.getState().setPendingIntent({ action: 'content', ...title })
  return { kind, ...title }
}
