import { CONTENT_TYPE_CONFIG, VOD_TYPES } from '../../base/app/items/contentTypes'
import { ensureUrlScheme } from '../../base/app/requests/ensureUrlScheme'
import { ScreenNames as S } from '../../base/app/routes/screenNames'
import { appStore } from '../../base/app/stores/appStore'
import { share } from '../../base/host/share'
import type { ContentItem } from '../../base/schemas/contentItem'

type SharedItem = Pick<ContentItem, '_id' | '_contentType' | 'name'>

// For these types, a link contains the name of a page; for others, that of the content type.
const PAGES: ReadonlyMap<string, string> = new Map([
  ...VOD_TYPES.map(type => [type, CONTENT_TYPE_CONFIG[type].detailsRoute] as const),
  ['Games', S.Game],
])

export function shareLink({ _id, _contentType }: SharedItem): string {
  const address = ensureUrlScheme(appStore.getState().application.settings?.webtv ?? '')
  const page = encodeURIComponent(PAGES.get(_contentType) ?? _contentType)
  return `${address}?sharing=true&type=video&content=${page}&id=${encodeURIComponent(_id)}`
}

export const onPressShare = (item: SharedItem): void =>
  share({ title: item.name ?? '', text: item.name ?? '', url: shareLink(item) })
