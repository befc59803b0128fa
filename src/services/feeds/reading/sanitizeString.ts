import { decodeHTML } from 'entities/decode'

const MARKUP = /<!--|-->|<(?:[!?]|(\/?)([a-z][^\s/>]*))[^>]*>/gi
const HIDDEN_ELEMENT = /^(script|style)$/
const BLOCK_ELEMENT = /^(p|div|h\d|ul|ol|table|blockquote|pre|section|article|figure|figcaption|header|footer)$/
const LINE_ELEMENT = /^(br|li|tr|hr|dt|dd)$/

/** The line breaks that replace a tag. */
const lineBreaksFor = (tag: string): string => (BLOCK_ELEMENT.test(tag) ? '\n\n' : LINE_ELEMENT.test(tag) ? '\n' : '')

/** Removes tags and comments in a single pass. */
function withoutMarkup(html: string): string {
  // Tags are searched only up to the last ">": for every later "<", `MARKUP` could search the whole rest of the text.
  const end = html.lastIndexOf('>') + 1
  let text = ''
  let from = 0
  // The element or comment that is being skipped.
  let skipped = ''
  for (const { 0: mark, 1: slash, 2: name = '', index } of html.slice(0, end).matchAll(MARKUP)) {
    const tag = mark === '<!--' || mark === '-->' ? mark : name.toLowerCase()
    if (skipped) {
      if (tag === '-->' ? skipped === '<!--' : slash && tag === skipped) skipped = ''
    } else if (tag !== '-->') {
      text += html.slice(from, index) + lineBreaksFor(tag)
      if (tag === '<!--' || (!slash && HIDDEN_ELEMENT.test(tag))) skipped = tag
    } else continue
    from = index + mark.length
  }
  return skipped ? text : text + html.slice(from)
}

/** The plain text of a feed's field. */
export function sanitizeString(value: unknown): string {
  if (typeof value !== 'string') return ''
  const decoded = decodeHTML(value)
  // In a text that is laid out with tags such as `<p>`, line breaks count as spaces.
  const isMarkup = /<(p|br|div|li|h\d|td)\b/i.test(decoded)
  const text = withoutMarkup(isMarkup ? decoded.replace(/\s+/g, ' ') : decoded)
    .replace(/[^\S\n]+/g, ' ')
    .replace(/ ?\n ?/g, '\n')
    .replace(/\n{3,}/g, '\n\n')
    .trim()
  return text === 'null' || text === 'undefined' ? '' : text
}
