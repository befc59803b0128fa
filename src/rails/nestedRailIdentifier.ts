import type { RailDescriptor } from '../schemas/descriptor/rail'

/** What makes a rail the same one wherever it stands on its page, and after the page was loaded again. */
export function getNestedRailIdentifier({ _id, type, content, texts }: RailDescriptor): string {
  if (_id) return _id
  const list = content?.list
  return [type, content?.type, list?.type, list?.list, texts?.placement_text].filter(Boolean).join('-')
}
