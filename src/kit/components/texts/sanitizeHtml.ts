// Removes scripts and form controls from external HTML.
import DOMPurify from 'dompurify'

const FORBIDDEN: string[] = ['style', 'form', 'input', 'textarea', 'select', 'button']

/** Returns the text as DOM nodes. Character references are decoded first, because tags may be stored as such. */
export function sanitizeHtml(html: string): DocumentFragment {
  const options = { USE_PROFILES: { html: true }, FORBID_TAGS: FORBIDDEN, RETURN_DOM_FRAGMENT: true } as const
  const content = DOMPurify.sanitize(decodeReferences(html), options) ?? document.createDocumentFragment()
  for (const link of content.querySelectorAll('a')) Object.assign(link, { target: '_blank', rel: 'noopener' })
  return content
}

function decodeReferences(html: string): string {
  const decoder = document.createElement('textarea')
  return html.replace(/&#?\w+;/g, reference => {
    decoder.innerHTML = reference
    return decoder.value
  })
}
