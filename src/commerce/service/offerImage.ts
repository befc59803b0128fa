import type { ContentItem } from '../../schemas/contentItem'

type Role = keyof NonNullable<ContentItem['images']>

const ROLES: readonly (readonly [types: string[], roles: Role[]])[] = [
  [
    ['Movies', 'Shorts', 'Courses'],
    ['background', 'poster'],
  ],
  [
    ['Series', 'Games'],
    ['background', 'widescreen'],
  ],
  [['Channels', 'Cams', 'Podcasts', 'Radios', 'Albums', 'Audiobooks', 'Playlists'], ['square']],
]

/** The picture of a title's offer. */
export function getPPVImage(contentType: string, { images }: Pick<ContentItem, 'images'>): string | undefined {
  const roles = ROLES.find(([types]) => types.includes(contentType))?.[1]
  return roles?.map(role => images?.[role]).find(Boolean)
}
