/*
 * Runs the speech module against made-up pages: first which of them offer speech at all, then one
 * session from its start to its cancelling. `load` gives each case its own window and a fresh copy
 * of the module, and `Recognition` takes the place of the browser's service, so that the test can
 * call the handlers the module sets on it.
 */
import { afterEach, expect, test, vi } from 'vitest'

afterEach(() => vi.unstubAllGlobals())

class Recognition {
  /**
   * The module creates the service itself, so the constructor leaves it here for the test to
   * reach.
   */
  static latest: Recognition
  onresult?: (event: object) => void
  onend?: () => void
  lang = ''
  start = vi.fn()
  stop = vi.fn()
  abort = vi.fn()
  constructor() {
    Recognition.latest = this
  }
}

async function load(page: object) {
  vi.stubGlobal('window', page)
  vi.resetModules()
  return import('./speech')
}

const devices = (...kinds: string[]) => ({
  mediaDevices: { enumerateDevices: async () => kinds.map(kind => ({ kind })) },
})
const failing = { mediaDevices: { enumerateDevices: () => Promise.reject(new Error('no permission')) } }

test.each([
  ['a service and a microphone', { webkitSpeechRecognition: Recognition, navigator: devices('audioinput') }, true],
  ['no microphone', { webkitSpeechRecognition: Recognition, navigator: devices('audiooutput') }, false],
  ['devices that nobody may ask for', { webkitSpeechRecognition: Recognition, navigator: failing }, false],
  ['an insecure page', { webkitSpeechRecognition: Recognition, navigator: {} }, false],
  ['no service', { navigator: devices('audioinput') }, false],
])('with %s, speech is available: %3$s', async (_, page, available) => {
  const { isSpeechAvailable } = await load(page)
  expect(await isSpeechAvailable()).toBe(available)
})

test('tells what was heard, until it is cancelled', async () => {
  const { recognizeSpeech } = await load({ SpeechRecognition: Recognition })
  const heard = { language: 'de', onStart: vi.fn(), onText: vi.fn(), onEnd: vi.fn() }
  const listening = recognizeSpeech(heard)
  const service = Recognition.latest
  expect(service.start).toHaveBeenCalled()
  expect(service.lang).toBe('de')
  // An empty transcript is not passed on, so only the second result is told.
  service.onresult?.({ results: [[{ transcript: '' }]] })
  service.onresult?.({ results: [[{ transcript: 'harbour' }]] })
  expect(heard.onText.mock.calls).toEqual([['harbour']])
  listening.cancel()
  expect(service.abort).toHaveBeenCalled()
  // Cancelling has set `onend` to null, so a late end reaches nobody.
  service.onend?.()
  expect(heard.onEnd).not.toHaveBeenCalled()
})
