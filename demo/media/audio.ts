// Audio files and endless radio streams, which repeat a short tune.
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { readFileInFolder } from '../files'
import { type DemoResponse, type DemoRoute, mimeTypeOf } from '../http'
import { CLIPS_FOLDER } from './segments'

const TUNES = join(CLIPS_FOLDER, '../tunes')
const FRAME = { bytes: 96, seconds: 0.024 }
/** Seconds of audio that a listener gets at once, because Chromium buffers audio before it starts to play. */
const HEAD_START_SECONDS = 20

const framesIn = (seconds: number) => Math.round(seconds / FRAME.seconds)

/** Returns `count` frames from the frame `first` on. The tune repeats endlessly. */
function cut(tune: Buffer, first: number, count: number): Buffer {
  const start = (first * FRAME.bytes) % tune.length
  return Buffer.alloc(count * FRAME.bytes, Buffer.concat([tune.subarray(start), tune.subarray(0, start)]))
}

async function* broadcast(tune: Buffer): AsyncGenerator<Buffer> {
  let sent = framesIn(Date.now() / 1000 - HEAD_START_SECONDS)
  while (true) {
    const due = framesIn(Date.now() / 1000)
    yield cut(tune, sent, due - sent)
    sent = due
    await wait(500)
  }
}

/** An MP3 file that lasts so many seconds. */
export async function tuneFile(name: string | undefined, seconds: number): Promise<DemoResponse | undefined> {
  const tune = await readFileInFolder(TUNES, `${name}.mp3`)
  return tune && { type: mimeTypeOf('.mp3'), body: cut(tune, 0, framesIn(seconds)) }
}

export const audioRoutes: DemoRoute[] = [
  {
    path: /^\/media\/sound\/([a-z]+)\/(\d{1,4})\/[\w-]+\.mp3$/,
    respond: (_, name, seconds) => tuneFile(name, Number(seconds)),
  },
  {
    path: /^\/media\/radio\/([a-z]+)\/[\w-]+\.mp3$/,
    async respond(_, name) {
      const tune = await readFileInFolder(TUNES, `${name}.mp3`)
      return (
        tune && { type: mimeTypeOf('.mp3'), headers: { 'Cache-Control': 'no-store' }, endlessBody: broadcast(tune) }
      )
    },
  },
]
