// Searches the sources for features that Chromium 85 lacks, and that neither the build nor a polyfill adds.
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { findUnsupportedCode } from './legacyBrowserPlugin.mjs'
import { ROOT } from './prepare.mjs'

const ANYWHERE = [/:(is|has|where)\(/, /\d[dsl]v[hw]\b/, /color-mix\(/, /:focus-visible/, /overflow\S*: '?clip/]
const IN_STYLE_SHEETS = [/^\s*(aspect-ratio|translate|scale|rotate):/, /@(container|layer)\b/]
// The build replaces `inset` in style sheets, but not in code. An `aspectRatio` with a text such as '16:9' belongs to
// an image request.
const IN_CODE = [
  /[{,]\s*inset: (-?\d|'|s\()|^\s*inset: (-?\d|'|s\()/,
  /\baspectRatio: (\d|'[\d. ]+[/'])/,
  /\btranslate: ['`]/,
  /\binert[=:]|\.inert\b/,
  /AbortSignal\.(timeout|any|abort)\(|\.throwIfAborted\(|crypto\.randomUUID\(|\.checkVisibility\(/,
]

/**
 * Style rules that only newer engines use. Their lines are emptied but not removed, so that line numbers stay correct.
 */
const FOR_NEWER_ENGINES = /^@supports (?!not\b)[^{]*\{(?:[^{}]*\{[^}]*\})*\s*\}/gm
const withoutSupported = (text: string) => text.replace(FOR_NEWER_ENGINES, rule => rule.replace(/.+/g, ''))

const isUnsupported = (file: string, line: string) =>
  !/^\s*(\/\/|\/?\*)/.test(line) &&
  [...ANYWHERE, ...(file.endsWith('.css') ? IN_STYLE_SHEETS : IN_CODE)].some(pattern => pattern.test(line))

test.each([
  ['a.tsx', "style={{ position: 'absolute', inset: 0 }}", true],
  ['a.tsx', '  aspectRatio: 16 / 9,', true],
  ['a.ts', "return { picture, aspectRatio: '16:9' }", false],
  ['a.css', '  scale: 1.1;', true],
  ['a.css', '.row:has(img) {', true],
  ['a.css', '  transform: scale(1.1);', false],
])('in %s, `%s` is too new: %s', (file, line, expected) => {
  expect(isUnsupported(file, line)).toBe(expected)
})

test('the application uses no feature that Chromium 85 lacks', () => {
  const source = join(ROOT, 'src')
  const found = readdirSync(source, { recursive: true, encoding: 'utf8' })
    .filter(file => /\.(css|tsx?)$/.test(file) && !file.includes('.test.'))
    .flatMap(file =>
      withoutSupported(readFileSync(join(source, file), 'utf8'))
        .split('\n')
        .flatMap((line, index) => (isUnsupported(file, line) ? [`${file}:${index + 1} ${line.trim()}`] : [])),
    )
  expect(found).toEqual([])
})

test.each([
  ['a?.b(...c, d)', true],
  ['a?.(...c, d)', true],
  ['a?.b(d, ...c)', false],
  ['a?.b([...c, d])', false],
  ['await a', true],
  ['for await (const a of b) c(a)', true],
  ['async () => { await a }', false],
  ['class A { #b; has = c => #b in c }', true],
])('in built code, `%s` is too new: %s', (code, expected) => {
  expect(findUnsupportedCode(code).length > 0).toBe(expected)
})
