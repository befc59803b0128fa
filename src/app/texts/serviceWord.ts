import { getTranslation } from './texts'

/** A word of the service's own records, such as an account's status. The operator's texts may translate it. */
export function serviceWord(word: string): string {
  const text = word && getTranslation(word)
  return text === `${word.toLowerCase().replaceAll(' ', '_')}!` ? word : text
}
