// Turns speech into text.
import { pageGlobal } from '../page'
import { testSwitch } from '../testSwitch'

type Service = {
  lang: string
  onstart: (() => void) | null
  onresult: ((event: { results: ArrayLike<ArrayLike<{ transcript: string }>> }) => void) | null
  onend: (() => void) | null
  start(): void
  stop(): void
  abort(): void
}

type Controls = {
  /** Set by a test, which then simulates the viewer's speech. */
  available?: boolean
  isListening(): boolean
  say(text: string): void
}

let simulated: SimulatedService | undefined

class SimulatedService implements Service {
  lang = ''
  onstart: Service['onstart'] = null
  onresult: Service['onresult'] = null
  onend: Service['onend'] = null
  start() {
    simulated = this
    this.onstart?.()
  }
  stop() {
    simulated = undefined
    this.onend?.()
  }
  abort = this.stop
}

const controls = testSwitch<Controls>('speech', {
  isListening: () => simulated !== undefined,
  say(text) {
    simulated?.onresult?.({ results: [[{ transcript: text }]] })
    simulated?.stop()
  },
})

const browserService = () =>
  (pageGlobal('SpeechRecognition') ?? pageGlobal('webkitSpeechRecognition')) as (new () => Service) | undefined

/** Whether the browser has speech recognition, and the device a microphone. */
export async function isSpeechAvailable(): Promise<boolean> {
  if (controls.available !== undefined) return controls.available
  if (!browserService()) return false
  const { mediaDevices } = pageGlobal('navigator') as Partial<Navigator>
  const devices = await mediaDevices?.enumerateDevices().catch(() => [])
  return devices?.some(({ kind }) => kind === 'audioinput') ?? false
}

type Listener = {
  /** A language code, such as "de". */
  language: string
  onStart: () => void
  onText: (text: string) => void
  /**
   * Called when listening has ended, also because the viewer has refused the microphone or the recognition has failed.
   */
  onEnd: () => void
}

export type SpeechSession = {
  /** Stops listening, but still turns into text what was said so far. */
  finish: () => void
  /** Stops listening without any further callback. */
  cancel: () => void
}

export function recognizeSpeech({ language, onStart, onText, onEnd }: Listener): SpeechSession {
  const service = new (controls.available ? SimulatedService : browserService()!)()
  service.lang = language
  service.onstart = onStart
  service.onresult = ({ results }) => {
    const text = results[0]?.[0]?.transcript
    if (text) onText(text)
  }
  service.onend = onEnd
  service.start()
  return {
    finish: () => service.stop(),
    cancel() {
      service.onstart = service.onresult = service.onend = null
      service.abort()
    },
  }
}
