// A link to a title: "?sharing=true&type=video&content=Movie&id=m1". `content` is the name of a content type or of its page.
import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { decodeValue, getQueryString } from '../../app/requests/queryString'
import { notificationStore } from '../../app/stores/notificationStore'
import { pageAddress, removeFromPageAddress } from '../../host/page'
import type { ContentTypeName } from '../../schemas/contentItem'

export type SharedTitle = { kind: string; contentType: ContentTypeName; contentId: string }

/**
 * The title that the page was opened for. The link is read once, or every start would lead back to it. From then on the
 * title waits as that of a notification does, and opens above Home once somebody has signed in and may see it.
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
