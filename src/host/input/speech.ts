// Turns what the viewer says into text. The browser asks for the microphone by itself, and notices when they are done.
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
  /** Set by a test, which then speaks in the viewer's place. */
  available?: boolean
  isListening(): boolean
  say(text: string): void
}

let played: PlayedService | undefined

class PlayedService implements Service {
  lang = ''
  onstart: Service['onstart'] = null
  onresult: Service['onresult'] = null
  onend: Service['onend'] = null
  start() {
    played = this
    this.onstart?.()
  }
  stop() {
    played = undefined
    this.onend?.()
  }
  abort = this.stop
}

const controls = testSwitch<Controls>('speech', {
  isListening: () => played !== undefined,
  say(text) {
    played?.onresult?.({ results: [[{ transcript: text }]] })
    played?.stop()
  },
})

const browserService = () =>
  (pageGlobal('SpeechRecognition') ?? pageGlobal('webkitSpeechRecognition')) as (new () => Service) | undefined

/** Whether there is a service that understands speech, and a microphone. */
export async function isSpeechAvailable(): Promise<boolean> {
  if (controls.available !== undefined) return controls.available
  if (!browserService()) return false
  const { mediaDevices } = pageGlobal('navigator') as Partial<Navigator>
  const devices = await mediaDevices?.enumerateDevices().catch(() => [])
  return devices?.some(({ kind }) => kind === 'audioinput') ?? false
}

type Listener = {
  /** A code, such as "de". */
  language: string
  onStart: () => void
  onText: (text: string) => void
  /** Also after a refusal or a failure. */
  onEnd: () => void
}

export type SpeechSession = {
  /** What was said so far still becomes text. */
  finish: () => void
  /** Nothing more is told. */
  cancel: () => void
}

export function recognizeSpeech({ language, onStart, onText, onEnd }: Listener): SpeechSession {
  const service = new (controls.available ? PlayedService : browserService()!)()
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
