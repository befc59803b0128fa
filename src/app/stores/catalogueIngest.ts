// From the categories of a bundle to what the content store holds: ids in categories, and prepared items by id.
import type { ContentItem, ContentTypeName } from '../../schemas/contentItem'
import { normalizeContentItem, normalizeTranslationArray } from '../../schemas/normalizeContentItem'
import { recordsOf } from '../../schemas/values'

export type FlatList = ReadonlyMap<string, ContentItem>

export type Category = {
  itemsInCategory: string[]
  category_id?: string
  position?: number
  translations?: { l?: string; t?: string }[]
  // The viewer's own categories have one of these.
  customName?: string
  categoryType?: string
  [key: string]: unknown
}

export type Ingested = { categories: Category[]; items: Map<string, ContentItem> }

// Pauses after each item, so that the caller decides how much is done at a time.
// Items that are already prepared, the very objects of `known`, are taken over as they are.
export function* ingest(
  categories: unknown,
  itemsKey: string,
  type: ContentTypeName,
  known?: FlatList,
): Generator<void, Ingested> {
  const items: Ingested['items'] = new Map()
  const stored: Category[] = []
  for (const { [itemsKey]: members, ...category } of recordsOf(categories)) {
    const itemsInCategory: string[] = []
    for (const member of recordsOf(members)) {
      if (!member._id) continue
      const id = String(member._id)
      const prepared = known?.get(id)
      items.set(id, prepared === member ? prepared : normalizeContentItem({ ...member, _contentType: type }, type))
      itemsInCategory.push(id)
      yield
    }
    for (const key of ['translations', 'nested'])
      if (Array.isArray(category[key])) category[key] = normalizeTranslationArray(category[key])
    stored.push({ ...category, itemsInCategory })
  }
  return { categories: stored, items }
}

const SLICE_MS = 25

// Runs to the end, but leaves room for keys and frames.
export async function inSlices<Result>(steps: Generator<void, Result>): Promise<Result> {
  let sliceEnd = performance.now() + SLICE_MS
  for (;;) {
    const step = steps.next()
    if (step.done) return step.value
    if (performance.now() < sliceEnd) continue
    await nextTask()
    sliceEnd = performance.now() + SLICE_MS
  }
}

// Timers would do, but in a hidden page they come once a second.
function nextTask(): Promise<void> {
  const { port1, port2 } = new MessageChannel()
  return new Promise(resolve => {
    port1.onmessage = () => {
      port1.close()
      resolve()
    }
    port2.postMessage(null)
  })
}

export function atOnce<Result>(steps: Generator<void, Result>): Result {
  for (;;) {
    const step = steps.next()
    if (step.done) return step.value
  }
}
