import { CONTENT_TYPE_CONFIG, isContentType } from '../../base/app/items/contentTypes'
import type { ContentItem } from '../../base/schemas/contentItem'

type Role = keyof NonNullable<ContentItem['images']>

function rolesOf(contentType: string): Role[] {
  if (!isContentType(contentType)) return []
  const { isLive, audioType } = CONTENT_TYPE_CONFIG[contentType]
  if (isLive || audioType) return ['square']
  return ['background', contentType === 'Series' || contentType === 'Games' ? 'widescreen' : 'poster']
}

/** The image of a title in its offer. */
export const getPPVImage = (contentType: string, { images }: Pick<ContentItem, 'images'>): string | undefined =>
  rolesOf(contentType)
    .map(role => images?.[role])
    .find(Boolean)
