/*
 * Stands a bare event target in for the window and checks both directions: messages whose source
 * is null or the page itself are heard, one from another target is not, and a posted object
 * reaches `Vega` as JSON text.
 */
import { expect, test, vi } from 'vitest'

test('the shell around the page is heard, and nobody else', async () => {
  const page = Object.assign(new EventTarget(), {
    Vega: {
      posted: [] as string[],
      postMessage(text: string) {
        this.posted.push(text)
      },
    },
  })
  vi.stubGlobal('window', page)
  // Loaded after the stub, so that this page is already the window.
  const { hasHostShell, onHostShellMessage, postToHostShell } = await import('./hostShell')
  const heard: unknown[] = []
  onHostShellMessage(data => heard.push(data))
  const say = (data: string, source: unknown) =>
    page.dispatchEvent(Object.assign(new Event('message'), { data, source }))
  say('from the shell', null)
  say('from the page', page)
  say('from a frame', new EventTarget())
  expect(heard).toEqual(['from the shell', 'from the page'])
  postToHostShell({ type: 'CASTOOLA_AD_URL' })
  expect([hasHostShell(), page.Vega.posted]).toEqual([true, ['{"type":"CASTOOLA_AD_URL"}']])
})
