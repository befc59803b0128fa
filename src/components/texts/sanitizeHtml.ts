// Markup from outside, without anything that could run or pass for a control.
import DOMPurify from 'dompurify'

const FORBIDDEN: string[] = ['style', 'form', 'input', 'textarea', 'select', 'button']

/** The text as elements of the page. Markup may be stored in escaped form, so it is cleaned once it is readable. */
export function sanitizeHtml(html: string): DocumentFragment {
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
