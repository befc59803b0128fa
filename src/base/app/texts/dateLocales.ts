// Loads the names of days and months.
const FOLDER = '/node_modules/dayjs/esm/locale/'
const locales = import.meta.glob<ILocale>('/node_modules/dayjs/esm/locale/*.js', { import: 'default' })

// For languages whose locale isn't named after their code.
const LOCALE_NAMES: Record<string, string> = { no: 'nb', hy: 'hy-am', pa: 'pa-in', tl: 'tl-ph', ug: 'ug-cn' }

/** The locale for a language code: "de-AT" has its own, "de-LI" uses that of "de". */
export function loadDateLocale(code: string): Promise<ILocale> | undefined {
  const name = code.toLowerCase().replace('_', '-')
  const [language = ''] = name.split('-')
  return (locales[`${FOLDER}${name}.js`] ?? locales[`${FOLDER}${LOCALE_NAMES[language] ?? language}.js`])?.()
}
