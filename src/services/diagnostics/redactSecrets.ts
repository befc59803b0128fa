// Removes passwords, tokens and the queries of URLs from reports.
import { authStore } from '../../base/app/stores/authStore'

const SECRET_NAME = /pass(word|code)?$|token|secret|jwt|authorization|cookie|credential|signature|^(pin|salt|tk)$/i
const REMOVED = '…'

/** Shorter secrets aren't searched for in texts, as they would also match parts of ordinary words. */
const MIN_SECRET_LENGTH = 4

function currentSecrets(): string[] {
  const { userId, pass, sessionJwt, tk, evergentAuthCode } = authStore.getState()
  return [pass, sessionJwt, evergentAuthCode, ...Object.values(tk ?? {})].filter(
    secret => typeof secret === 'string' && secret.length >= MIN_SECRET_LENGTH && secret !== userId,
  ) as string[]
}

/** Removes the query of a URL, but keeps the line and column in a script: "main.js?t=1:20:5" becomes "main.js:20:5". */
function withoutQuery(word: string): string {
  const length = word.search(/[?#]./)
  const path = word.slice(0, Math.max(length, 0))
  if (length < 0 || !(path.includes('/') || word.includes('=', length))) return word
  return path + (/\.[cm]?[jt]sx?$/.test(path) ? (/(:\d+){1,2}$/.exec(word)?.[0] ?? '') : '')
}

const withoutQueries = (text: string) =>
  text.replace(/(:\/\/)[^\s/"'<>@]*@/g, '$1').replace(/[^\s"'<>()]+/g, withoutQuery)

/** Returns a redacted copy, or undefined if the value can't be converted to JSON. */
export function redactSecrets<Value>(value: Value): Value | undefined {
  const secrets = currentSecrets()
  const clean = (text: string) =>
    withoutQueries(secrets.reduce((rest, secret) => rest.replaceAll(secret, REMOVED), text))
  try {
    const text = JSON.stringify(value, (name, member) => {
      if (SECRET_NAME.test(name)) return undefined
      return typeof member === 'string' ? clean(member) : member
    })
    return text === undefined ? undefined : JSON.parse(text)
  } catch {
    return undefined
  }
}
