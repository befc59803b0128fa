// Converts the components' style records to the browser's CSS properties.
import type { CSSProperties } from 'react'

type Length = number | string

type Transform =
  | { translateX: Length }
  | { translateY: Length }
  | { scale: number }
  | { scaleX: number }
  | { scaleY: number }
  | { rotate: string }

export type StyleRecord = Omit<CSSProperties, 'transform'> & {
  marginHorizontal?: Length
  marginVertical?: Length
  paddingHorizontal?: Length
  paddingVertical?: Length
  transform?: readonly Transform[] | string
}

export type Style = StyleRecord | false | null | undefined | '' | readonly Style[]

/**
 * Keyed by object identity, so a style that is mutated after its first conversion keeps its old
 * CSS. The result is shared by all callers and mustn't be mutated either.
 */
const cache = new WeakMap<object, CSSProperties>()

export function toCss(style: Style): CSSProperties | undefined {
  if (!style) return undefined
  const cached = cache.get(style)
  if (cached) return cached
  const css = isList(style) ? merge(style) : convert(style)
  cache.set(style, css)
  return css
}

const isList = (style: object): style is readonly Style[] => Array.isArray(style)

const merge = (styles: readonly Style[]): CSSProperties => {
  const merged: CSSProperties = {}
  // Later entries win, and falsy ones add nothing. Across entries the order does count:
  // `marginLeft: 10` followed by `marginHorizontal: 4` gives a left margin of 4.
  for (const style of styles) Object.assign(merged, toCss(style))
  return merged
}

// Shorthands are converted first, so that `marginLeft` wins over `marginHorizontal` whatever their order.
function convert(style: StyleRecord): CSSProperties {
  const { marginHorizontal, marginVertical, paddingHorizontal, paddingVertical, transform, lineHeight, ...rest } = style
  const css: CSSProperties = {}
  if (marginHorizontal !== undefined) css.marginLeft = css.marginRight = marginHorizontal
  if (marginVertical !== undefined) css.marginTop = css.marginBottom = marginVertical
  if (paddingHorizontal !== undefined) css.paddingLeft = css.paddingRight = paddingHorizontal
  if (paddingVertical !== undefined) css.paddingTop = css.paddingBottom = paddingVertical
  // React would leave a bare number without a unit, and CSS would read it as a multiple of the
  // font size. So 20 becomes `20px`.
  if (lineHeight !== undefined) css.lineHeight = typeof lineHeight === 'number' ? `${lineHeight}px` : lineHeight
  if (transform !== undefined)
    css.transform = typeof transform === 'string' ? transform : transform.map(transformText).join(' ')
  // Copied last, so a longhand replaces what a shorthand has set, even if its value is undefined.
  return Object.assign(css, rest)
}

/**
 * Only the first field of a step is read. `{ translateX: 10 }` becomes `translateX(10px)`, while
 * `{ scale: 2 }` stays without a unit as `scale(2)`.
 */
function transformText(step: Transform): string {
  const [name, value] = Object.entries(step)[0] as [string, Length]
  return `${name}(${name.startsWith('translate') && typeof value === 'number' ? `${value}px` : value})`
}
