import { afterEach, expect, test } from 'vitest'
import { authStore } from '../../base/app/stores/authStore'
import { redactSecrets } from './redactSecrets'

afterEach(authStore.getState().reset)

test.each([
  ['https://cdn.example/film.m3u8?token=1-abc&x=2', 'https://cdn.example/film.m3u8'],
  ['No answer from /search/get?token=abc (500)', 'No answer from /search/get (500)'],
  ['master.m3u8?token=abc is missing', 'master.m3u8 is missing'],
  ['https://ann:word@cdn.example/a#access=abc', 'https://cdn.example/a'],
  ['at play (https://app.example/main.js?t=123:20:5)', 'at play (https://app.example/main.js:20:5)'],
  ['Is it 3/4? Yes: 12:30', 'Is it 3/4? Yes: 12:30'],
  ['Nothing to hide', 'Nothing to hide'],
])('"%s" becomes "%s"', (text, clean) => {
  expect(redactSecrets({ inside: [text] })).toEqual({ inside: [clean] })
})

test('fields with secret names are removed, and known secrets are masked in other texts', () => {
  authStore.setState({ userId: 'ann', pass: 'open sesame', sessionJwt: 'ey.123' })
  expect(
    redactSecrets({ name: 'Ann', password: 'x', sessionToken: 'y', note: 'typed "open sesame"', list: ['ey.123'] }),
  ).toEqual({ name: 'Ann', note: 'typed "…"', list: ['…'] })
})

test("a circular object can't be reported", () => {
  const circle: Record<string, unknown> = {}
  circle.self = circle
  expect(redactSecrets(circle)).toBeUndefined()
})
