import { decodeHTML } from 'entities/decode'

const MARKUP = /<!--|-->|<(?:[!?]|(\/?)([a-z][^\s/>]*))[^>]*>/gi
const UNSEEN = /^(script|style)$/
const BLOCK = /^(p|div|h\d|ul|ol|table|blockquote|pre|section|article|figure|figcaption|header|footer)$/
const LINE = /^(br|li|tr|hr|dt|dd)$/

/** What a tag leaves behind: its paragraphs stay apart. */
const gapOf = (tag: string): string => (BLOCK.test(tag) ? '\n\n' : LINE.test(tag) ? '\n' : '')

/** In one pass, however broken the markup is. */
function withoutMarkup(html: string): string {
  // Behind the last ">" nothing can be a tag, so each "<" before it finds its end.
  const end = html.lastIndexOf('>') + 1
  let text = ''
  let from = 0
  // The name of what is left out, up to its end.
  let unseen = ''
  for (const { 0: mark, 1: slash, 2: name = '', index } of html.slice(0, end).matchAll(MARKUP)) {
    const tag = mark === '<!--' || mark === '-->' ? mark : name.toLowerCase()
    if (unseen) {
      if (tag === '-->' ? unseen === '<!--' : slash && tag === unseen) unseen = ''
    } else if (tag !== '-->') {
      text += html.slice(from, index) + gapOf(tag)
      if (tag === '<!--' || (!slash && UNSEEN.test(tag))) unseen = tag
    } else continue
    from = index + mark.length
  }
  return unseen ? text : text + html.slice(from)
}

/** The plain text of a feed's field: no tags, no entities, and nothing where its maker wrote out a missing value. */
export function sanitizeString(value: unknown): string {
  if (typeof value !== 'string') return ''
  const decoded = decodeHTML(value)
  // In markup a line break is but a space.
  const isMarkup = /<(p|br|div|li|h\d|td)\b/i.test(decoded)
  const text = withoutMarkup(isMarkup ? decoded.replace(/\s+/g, ' ') : decoded)
    .replace(/[^\S\n]+/g, ' ')
    .replace(/ ?\n ?/g, '\n')
    .replace(/\n{3,}/g, '\n\n')
    .trim()
  return text === 'null' || text === 'undefined' ? '' : text
}
