/*
 * Checks when speech recognition counts as available, and which callbacks a session makes. The
 * tests load the module afresh with a stubbed window, whose properties decide what the browser
 * seems to offer. The fake service keeps its latest instance, so that a test can fire the events
 * of a service that the module has created itself.
 */
import { afterEach, expect, test, vi } from 'vitest'

afterEach(() => vi.unstubAllGlobals())

class Recognition {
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
  // Otherwise the import would return the module that an earlier case has loaded, with whatever
  // state it keeps.
  vi.resetModules()
  return import('./speech')
}

const devices = (...kinds: string[]) => ({
  mediaDevices: { enumerateDevices: async () => kinds.map(kind => ({ kind })) },
})
/**
 * The module turns this rejection into an empty list of devices, so the answer is false instead of
 * an error.
 */
const failing = { mediaDevices: { enumerateDevices: () => Promise.reject(new Error('no permission')) } }

test.each([
  [
    'available with a service and a microphone',
    { webkitSpeechRecognition: Recognition, navigator: devices('audioinput') },
    true,
  ],
  [
    'unavailable without a microphone',
    { webkitSpeechRecognition: Recognition, navigator: devices('audiooutput') },
    false,
  ],
  [
    'unavailable if the browser refuses to list its devices',
    { webkitSpeechRecognition: Recognition, navigator: failing },
    false,
  ],
  ['unavailable on an insecure page', { webkitSpeechRecognition: Recognition, navigator: {} }, false],
  ['unavailable without a service', { navigator: devices('audioinput') }, false],
])('speech recognition is %s', async (_, page, available) => {
  const { isSpeechAvailable } = await load(page)
  expect(await isSpeechAvailable()).toBe(available)
})

test('recognised text is reported until the session is cancelled', async () => {
  const { recognizeSpeech } = await load({ SpeechRecognition: Recognition })
  const callbacks = { language: 'de', onStart: vi.fn(), onText: vi.fn(), onEnd: vi.fn() }
  const session = recognizeSpeech(callbacks)
  const service = Recognition.latest
  expect(service.start).toHaveBeenCalled()
  expect(service.lang).toBe('de')
  // An empty transcript is dropped, so only the second result reaches `onText`.
  service.onresult?.({ results: [[{ transcript: '' }]] })
  service.onresult?.({ results: [[{ transcript: 'harbour' }]] })
  expect(callbacks.onText.mock.calls).toEqual([['harbour']])
  session.cancel()
  expect(service.abort).toHaveBeenCalled()
  // `cancel` has set the handler to null, so this call does nothing.
  service.onend?.()
  expect(callbacks.onEnd).not.toHaveBeenCalled()
})
