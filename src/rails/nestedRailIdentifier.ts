import type { RailDescriptor } from '../schemas/descriptor/rail'

/**
 * Identifies a rail even if it moves on its page or the page is reloaded. The schedule is included, because a page may
 * have the same list twice at different times.
 */
export function getNestedRailIdentifier({ _id, type, content, texts, scheduler }: RailDescriptor): string {
  if (_id) return _id
  const list = content?.list
  const hours = [scheduler?.start, scheduler?.end]
  return [type, content?.type, list?.type, list?.list, texts?.placement_text, ...hours].filter(Boolean).join('-')
}
