// The names of days and months in every language, each in a file of its own.
const FOLDER = '/node_modules/dayjs/esm/locale/'
const locales = import.meta.glob<ILocale>('/node_modules/dayjs/esm/locale/*.js', { import: 'default' })

// Where a language's code isn't the name of its locale.
const LOCALE_NAMES: Record<string, string> = { no: 'nb', hy: 'hy-am', pa: 'pa-in', tl: 'tl-ph', ug: 'ug-cn' }

/** "de-AT" has a locale of its own, "de-LI" gets that of "de". Nothing for an unknown language. */
export function loadDateLocale(code: string): Promise<ILocale> | undefined {
  const name = code.toLowerCase().replace('_', '-')
  const [language = ''] = name.split('-')
  return (locales[`${FOLDER}${name}.js`] ?? locales[`${FOLDER}${LOCALE_NAMES[language] ?? language}.js`])?.()
}
