/*
 * Runs the message exchange against an event target that plays both the window and the shell's
 * object. Incoming messages are told apart by their source alone: null or the page passes, a frame
 * doesn't.
 */
import { expect, test, vi } from 'vitest'

test('only messages from the page itself and from the shell around it are received', async () => {
  const page = Object.assign(new EventTarget(), {
    Vega: {
      posted: [] as string[],
      postMessage(text: string) {
        // Uses `this`, so the text is recorded only when the function is called as a method of
        // `Vega`.
        this.posted.push(text)
      },
    },
  })
  vi.stubGlobal('window', page)
  const { hasHostShell, onHostShellMessage, postToHostShell } = await import('./hostShell')
  const received: unknown[] = []
  onHostShellMessage(data => received.push(data))
  const send = (data: string, source: unknown) =>
    page.dispatchEvent(Object.assign(new Event('message'), { data, source }))
  send('from the shell', null)
  send('from the page', page)
  send('from a frame', new EventTarget())
  expect(received).toEqual(['from the shell', 'from the page'])
  postToHostShell({ type: 'CASTOOLA_AD_URL' })
  expect([hasHostShell(), page.Vega.posted]).toEqual([true, ['{"type":"CASTOOLA_AD_URL"}']])
})
