// The operator's questions and answers: one file for each language, read once while the application runs.
import { getCorrectStoragePrefixForFiles } from '../../app/items/storagePrefix'
import { HttpError } from '../../app/requests/fetchWithTimeout'
import { appStore, type FaqCategory } from '../../app/stores/appStore'
import { withStallTimeout } from '../../content/fetchJson'
import { asText, recordsOf } from '../../schemas/values'

const LIMIT_MS = 15_000

/** Without what is no category with questions. Throws when nothing of a file is one. */
function readCategories(file: unknown): FaqCategory[] {
  const categories = recordsOf(file).filter(({ items }) => Array.isArray(items))
  if (!Array.isArray(file) || (file.length > 0 && categories.length === 0)) throw new SyntaxError('This is no manual')
  return categories.map(({ category, items }) => ({
    category: asText(category) ?? '',
    items: recordsOf(items).map(({ question, answer, order }) => ({
      question: asText(question) ?? '',
      answer: asText(answer) ?? '',
      order: typeof order === 'number' ? order : undefined,
    })),
  }))
}

/** Questions without a place of their own come last. */
const sortCategories = (categories: readonly FaqCategory[]): FaqCategory[] =>
  categories.map(category => ({
    ...category,
    items: [...category.items].sort((a, b) => placeOf(a) - placeOf(b)),
  }))

const placeOf = ({ order }: { order?: unknown }) => (typeof order === 'number' ? order : Number.MAX_SAFE_INTEGER)

export function cachedManual(language: string): FaqCategory[] | null {
  const { faqCache } = appStore.getState()
  return faqCache.language === language ? faqCache.categories : null
}

/** Rejects after a failure, which is not remembered. Once `closing`, the outcome changes nothing. */
export async function loadManual(language: string, closing: AbortSignal): Promise<FaqCategory[]> {
  const fileUrl = `appbuilder/faq/faq-${encodeURIComponent(language)}.json`
  const ask = async (signal: AbortSignal) => {
    const response = await fetch(getCorrectStoragePrefixForFiles({ fileUrl }), { cache: 'no-cache', signal })
    if (!response.ok) throw new HttpError(response.status)
    return sortCategories(readCategories(await response.json()))
  }
  const categories = await withStallTimeout(ask, closing, LIMIT_MS)
  if (!closing.aborted) appStore.setState({ faqCache: { language, categories } })
  return categories
}
