// The operator's questions and answers: one file for each language, read once while the application runs.
import { getCorrectStoragePrefixForFiles } from '../../app/items/storagePrefix'
import { appStore, type FaqCategory } from '../../app/stores/appStore'

const LIMIT_MS = 15_000

/** Questions without a place of their own come last. */
export const sortCategories = (categories: readonly FaqCategory[]): FaqCategory[] =>
  categories.map(category => ({
    ...category,
    items: [...category.items].sort((a, b) => placeOf(a) - placeOf(b)),
  }))

const placeOf = ({ order }: { order?: unknown }) => (typeof order === 'number' ? order : Number.MAX_SAFE_INTEGER)

export function keptManual(language: string): FaqCategory[] | null {
  const { faqCache } = appStore.getState()
  return faqCache.language === language ? faqCache.categories : null
}

/** Empty after a failure, which is not remembered. Once `closing`, the outcome changes nothing. */
export async function loadManual(language: string, closing: AbortSignal): Promise<FaqCategory[]> {
  let categories: FaqCategory[] | null = null
  const limit = new AbortController()
  const end = () => limit.abort()
  const timer = setTimeout(end, LIMIT_MS)
  closing.addEventListener('abort', end)
  try {
    const fileUrl = `appbuilder/faq/faq-${encodeURIComponent(language)}.json`
    const response = await fetch(getCorrectStoragePrefixForFiles({ fileUrl }), {
      cache: 'no-cache',
      signal: limit.signal,
    })
    if (response.ok) categories = sortCategories(await response.json())
  } catch {}
  clearTimeout(timer)
  if (!closing.aborted) appStore.setState({ faqCache: { language, categories } })
  return categories ?? []
}
