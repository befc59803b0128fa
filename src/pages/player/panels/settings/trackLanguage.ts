// Names an audio or subtitle track by its language.
import { type Iso639Language, iso639Data } from '../../../../base/app/texts/languageTable'

const ISO639_UNDETERMINED = 'und'

const languageByCode = new Map<string, Iso639Language>()
for (const language of iso639Data) {
  for (const code of language.codes) if (!languageByCode.has(code)) languageByCode.set(code, language)
}

// The code may be in any case and may carry a region or script ("en-US", "pt_BR").
function getISO639LanguageByCode(code: string | null | undefined): Iso639Language | undefined {
  const base = (code ?? '').toLowerCase().split(/[-_]/)[0]!.trim()
  return base === ISO639_UNDETERMINED ? undefined : languageByCode.get(base)
}

export function getTrackLanguageLabel(
  code: string | null | undefined,
  fallbacks: readonly (string | null | undefined)[] = [],
  qualifier?: string,
): string {
  const language = getISO639LanguageByCode(code)
  if (language) return qualifier ? `${language.local} (${qualifier})` : language.local
  return fallbacks.find(text => text?.trim())?.trim() ?? code?.trim() ?? ''
}
