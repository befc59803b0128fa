// The clips: a minute of film or of music each, in segments of four seconds. They are played as endless streams: segment
// 20 is segment 5 of the second minute, and its time stamp says so.
import { fileURLToPath } from 'node:url'
import { readFileInFolder } from '../files'

export const CLIPS_FOLDER = fileURLToPath(new URL('./clips', import.meta.url))
export const SEGMENT_SECONDS = 4
const TIMESCALE = 32000

type Clip = { start: Buffer; segments: Buffer[] }

const cut = new WeakMap<Buffer, Clip>()

// An MP4 file is a row of boxes. Those before the first "moof" describe the tracks, and each "moof" with its "mdat"
// is a segment.
function cutIntoSegments(file: Buffer): Clip {
  const segmentStarts: number[] = []
  let end = file.length
  for (let at = 0; at < file.length; at += file.readUInt32BE(at)) {
    const box = file.toString('latin1', at + 4, at + 8)
    if (box === 'moof') segmentStarts.push(at)
    if (box === 'mfra') end = at
  }
  const segments = segmentStarts.map((start, index) => file.subarray(start, segmentStarts[index + 1] ?? end))
  return { start: file.subarray(0, segmentStarts[0]), segments }
}

async function readClip(name: string): Promise<Clip | undefined> {
  const file = await readFileInFolder(CLIPS_FOLDER, `${name}.mp4`)
  if (!file) return undefined
  const clip = cut.get(file) ?? cutIntoSegments(file)
  cut.set(file, clip)
  return clip
}

export const isClip = async (name: string) => (await readClip(name)) !== undefined

export const readInitSegment = async (name: string) => (await readClip(name))?.start

export async function readSegment(name: string, number: number): Promise<Buffer | undefined> {
  const clip = await readClip(name)
  if (!clip) return undefined
  const segment = Buffer.from(clip.segments[number % clip.segments.length]!)
  // The box "tfdt" holds its version and flags, then the segment's start.
  const startTime = segment.indexOf('tfdt') + 8
  segment.writeBigUInt64BE(BigInt(number) * BigInt(SEGMENT_SECONDS * TIMESCALE), startTime)
  return segment
}
