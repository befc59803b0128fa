// The fonts that come with the application, under the names that styles and settings use.
import rangesByScript from '@fontsource/roboto/unicode.json'

const PACKAGES = {
  // Arimo stands in for Helvetica, because its letters have the same widths.
  Helvetica: 'arimo',
  Lato: 'lato',
  Montserrat: 'montserrat',
  OpenSans: 'open-sans',
  Oswald: 'oswald',
  Roboto: 'roboto',
}

type Source = { folder: string; weight: number }

const families = (style: string, weight: number) =>
  Object.entries(PACKAGES).map(([family, folder]) => [`${family}-${style}`, { folder, weight }] as const)

const sources = new Map<string, Source>([
  ...families('Regular', 400),
  ...families('Bold', 700),
  ['Abel-Regular', { folder: 'abel', weight: 400 }],
  ['Inter-Light', { folder: 'inter', weight: 300 }],
])

export const supportedFonts: readonly string[] = [...sources.keys()]

export const isBundledFont = (family: string | undefined): family is string => sources.has(`${family}-Regular`)

const addresses = import.meta.glob<string>(
  [
    '/node_modules/@fontsource/{abel,arimo,lato,montserrat,open-sans,oswald,roboto}/files/*-{400,700}-normal.woff2',
    '/node_modules/@fontsource/inter/files/*-300-normal.woff2',
    '!**/*-{hebrew,math,symbols}-*',
  ],
  { eager: true, query: '?url&no-inline', import: 'default' },
)

/** Declares the fonts without loading them: the browser loads a font file when a text first needs it. */
export function registerFonts(): void {
  const rules = [...sources].flatMap(([name, { folder, weight }]) =>
    Object.entries(rangesByScript).map(([script, range]) => {
      const address = addresses[`/node_modules/@fontsource/${folder}/files/${folder}-${script}-${weight}-normal.woff2`]
      return address && `@font-face{font-family:${name};src:url("${address}");unicode-range:${range};font-display:swap}`
    }),
  )
  const sheet = document.createElement('style')
  sheet.textContent = rules.join('')
  document.head.append(sheet)
}
