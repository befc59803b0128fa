import { isContentType } from '../../app/items/contentTypes'
import type { ContentItem, ContentTypeName } from '../../schemas/contentItem'

type Role = keyof NonNullable<ContentItem['images']>

const ROLES: Record<ContentTypeName, readonly Role[]> = {
  Movies: ['background', 'poster'],
  Shorts: ['background', 'poster'],
  Courses: ['background', 'poster'],
  Series: ['background', 'widescreen'],
  Games: ['background', 'widescreen'],
  Channels: ['square'],
  Cams: ['square'],
  Radios: ['square'],
  Podcasts: ['square'],
  Albums: ['square'],
  Audiobooks: ['square'],
  Playlists: ['square'],
  // Nobody sells them.
  Verticals: [],
  RSSFeeds: [],
  Recordings: [],
}

/** The picture of a title's offer. */
export function getPPVImage(contentType: string, { images }: Pick<ContentItem, 'images'>): string | undefined {
  const roles = isContentType(contentType) ? ROLES[contentType] : []
  return roles.map(role => images?.[role]).find(Boolean)
}
