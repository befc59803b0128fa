// Cuts the clips into segments of four seconds, and repeats them as endless streams. In a clip of 15 segments, segment
// 20 has the content of segment 5, but a later time stamp.
import { fileURLToPath } from 'node:url'
import { readFileInFolder } from '../files'

export const CLIPS_FOLDER = fileURLToPath(new URL('./clips', import.meta.url))
export const SEGMENT_SECONDS = 4
const TIMESCALE = 32000

type Clip = { initSegment: Buffer; segments: Buffer[] }

const clipsByFile = new WeakMap<Buffer, Clip>()

// An MP4 file is a sequence of boxes. Those before the first "moof" describe the tracks, and each "moof" with its
// "mdat" is a segment.
function cutIntoSegments(file: Buffer): Clip {
  const segmentStarts: number[] = []
  let end = file.length
  for (let offset = 0; offset < file.length; offset += file.readUInt32BE(offset)) {
    const box = file.toString('latin1', offset + 4, offset + 8)
    if (box === 'moof') segmentStarts.push(offset)
    if (box === 'mfra') end = offset
  }
  const segments = segmentStarts.map((start, index) => file.subarray(start, segmentStarts[index + 1] ?? end))
  return { initSegment: file.subarray(0, segmentStarts[0]), segments }
}

async function readClip(name: string): Promise<Clip | undefined> {
  const file = await readFileInFolder(CLIPS_FOLDER, `${name}.mp4`)
  if (!file) return undefined
  const clip = clipsByFile.get(file) ?? cutIntoSegments(file)
  clipsByFile.set(file, clip)
  return clip
}

export const isClip = async (name: string) => (await readClip(name)) !== undefined

export const readInitSegment = async (name: string) => (await readClip(name))?.initSegment

export async function readSegment(name: string, number: number): Promise<Buffer | undefined> {
  const clip = await readClip(name)
  if (!clip) return undefined
  const segment = Buffer.from(clip.segments[number % clip.segments.length]!)
  // The box "tfdt" contains its version and flags, then the start time of the segment.
  const startTimeOffset = segment.indexOf('tfdt') + 8
  segment.writeBigUInt64BE(BigInt(number) * BigInt(SEGMENT_SECONDS * TIMESCALE), startTimeOffset)
  return segment
}
