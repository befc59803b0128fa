// Texts that an operator has written for the pages of the application.
import DOMPurify from 'dompurify'
import { findTranslation } from '../../app/items/itemNames'

type StoredTranslation = { l?: unknown; t?: unknown }
type Translation = { l: string; t: string }

const isComplete = (entry: StoredTranslation): entry is Translation =>
  typeof entry.l === 'string' && typeof entry.t === 'string'

/** The text of a sign-in page in the viewer's language, else the first one. */
export const getAuthenticationText = (translations: readonly StoredTranslation[] | null | undefined): string =>
  findTranslation(translations?.filter(isComplete)) ?? ''

const FORBIDDEN: string[] = ['style', 'form', 'input', 'textarea', 'select', 'button']

/** The text as elements of the page. Markup may be stored in escaped form, so it is cleaned once it is readable. */
export function contentOf(html: string): DocumentFragment {
  const clean = { USE_PROFILES: { html: true }, FORBID_TAGS: FORBIDDEN, RETURN_DOM_FRAGMENT: true } as const
  const content = DOMPurify.sanitize(withoutReferences(html), clean) ?? document.createDocumentFragment()
  for (const link of content.querySelectorAll('a')) Object.assign(link, { target: '_blank', rel: 'noopener' })
  return content
}

function withoutReferences(html: string): string {
  const reader = document.createElement('textarea')
  return html.replace(/&#?\w+;/g, reference => {
    reader.innerHTML = reference
    return reader.value
  })
}
