// What a report may hold: no password, no token, and of an address nothing behind its path.
import { authStore } from '../../app/stores/authStore'

const SECRET_NAME = /pass(word|code)?$|token|secret|jwt|authorization|cookie|credential|signature|^(pin|salt|tk)$/i
const REMOVED = '…'

/** Too short a text would be found in ordinary words. */
const SHORTEST_SECRET = 4

function ownSecrets(): string[] {
  const { userId, pass, sessionJwt, tk, evergentAuthCode } = authStore.getState()
  return [pass, sessionJwt, evergentAuthCode, ...Object.values(tk ?? {})].filter(
    secret => typeof secret === 'string' && secret.length >= SHORTEST_SECRET && secret !== userId,
  ) as string[]
}

/** Relative addresses have queries too, and may lack a slash. A place in a script stays: "main.js?t=1:20:5". */
function withoutQuery(word: string): string {
  const length = word.search(/[?#]./)
  const path = word.slice(0, Math.max(length, 0))
  if (length < 0 || !(path.includes('/') || word.includes('=', length))) return word
  return path + (/\.[cm]?[jt]sx?$/.test(path) ? (/(:\d+){1,2}$/.exec(word)?.[0] ?? '') : '')
}

const withoutQueries = (text: string) =>
  text.replace(/(:\/\/)[^\s/"'<>@]*@/g, '$1').replace(/[^\s"'<>()]+/g, withoutQuery)

/** A copy, as it will stand in the report's JSON. What JSON can't hold is left out. */
export function redactSecrets<Value>(value: Value): Value | undefined {
  const secrets = ownSecrets()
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
