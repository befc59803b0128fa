// Finds another image of an item that lacks the required one.
import { contentStore } from '../../base/app/stores/contentStore'
import { isPlainObject } from '../../base/schemas/values'

const OF_PROGRAM = ['m', 'r', 'l']
const OF_TITLE = ['background', 'poster', 'logo', 'channelLogo', 'landscape', 'widescreen', 'square']

type WithImages = { images?: unknown; seasons?: readonly { images?: unknown }[] }

function firstOf(images: unknown, roles: readonly string[]): string | undefined {
  if (!isPlainObject(images)) return undefined
  return roles.map(role => images[role]).find((name): name is string => typeof name === 'string' && name !== '')
}

export function getFallBackImage(item: WithImages | null | undefined, type = ''): string | undefined {
  if (type === 'Program') return firstOf(item, OF_PROGRAM)
  if (type !== 'Series') return firstOf(item?.images, [...OF_PROGRAM, ...OF_TITLE])
  const season = item?.seasons?.[contentStore.getState().seriesNav.seasonCategoryIndex]
  return firstOf(season?.images, OF_TITLE) ?? firstOf(item?.images, OF_TITLE)
}
