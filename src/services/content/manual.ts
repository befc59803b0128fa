// Loads the operator's manual, a list of questions and answers.
import { getCorrectStoragePrefixForFiles } from '../../base/app/items/storagePrefix'
import { HttpError } from '../../base/app/requests/fetchWithTimeout'
import { appStore, type FaqCategory } from '../../base/app/stores/appStore'
import { asText, recordsOf } from '../../base/schemas/values'
import { withStallTimeout } from './fetchJson'

const TIMEOUT_MS = 15_000

/** Skips entries without a list of questions. Throws unless the file is a list that has a valid entry or is empty. */
function readCategories(file: unknown): FaqCategory[] {
  const categories = recordsOf(file).filter(({ items }) => Array.isArray(items))
  if (!Array.isArray(file) || (file.length > 0 && categories.length === 0)) throw new SyntaxError('Invalid manual')
  return categories.map(({ category, items }) => ({
    category: asText(category) ?? '',
    items: recordsOf(items).map(({ question, answer, order }) => ({
      question: asText(question) ?? '',
      answer: asText(answer) ?? '',
      order: typeof order === 'number' ? order : undefined,
    })),
  }))
}

/** Questions without an `order` come last. */
const sortCategories = (categories: readonly FaqCategory[]): FaqCategory[] =>
  categories.map(category => ({
    ...category,
    items: [...category.items].sort((a, b) => sortKeyOf(a) - sortKeyOf(b)),
  }))

const sortKeyOf = ({ order }: { order?: unknown }) => (typeof order === 'number' ? order : Number.MAX_SAFE_INTEGER)

export function cachedManual(language: string): FaqCategory[] | null {
  const { faqCache } = appStore.getState()
  return faqCache.language === language ? faqCache.categories : null
}

/** If `pageSignal` has aborted, the result isn't cached. */
export async function loadManual(language: string, pageSignal: AbortSignal): Promise<FaqCategory[]> {
  const fileUrl = `appbuilder/faq/faq-${encodeURIComponent(language)}.json`
  const fetchManual = async (signal: AbortSignal) => {
    const response = await fetch(getCorrectStoragePrefixForFiles({ fileUrl }), { cache: 'no-cache', signal })
    if (!response.ok) throw new HttpError(response.status)
    return sortCategories(readCategories(await response.json()))
  }
  const categories = await withStallTimeout(fetchManual, pageSignal, TIMEOUT_MS)
  if (!pageSignal.aborted) appStore.setState({ faqCache: { language, categories } })
  return categories
}
