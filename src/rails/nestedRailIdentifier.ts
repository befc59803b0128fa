import type { RailDescriptor } from '../schemas/descriptor/rail'

/**
 * What makes a rail the same one wherever it stands on its page, and after the page was loaded again. A list may stand
 * there twice, each time for hours of its own.
 */
export function getNestedRailIdentifier({ _id, type, content, texts, scheduler }: RailDescriptor): string {
  if (_id) return _id
  const list = content?.list
  const hours = [scheduler?.start, scheduler?.end]
  return [type, content?.type, list?.type, list?.list, texts?.placement_text, ...hours].filter(Boolean).join('-')
}
