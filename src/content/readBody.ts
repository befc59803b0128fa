/** Learns how many bytes have arrived by then, and ends it all when it throws. */
type OnPart = (size: number) => void

/** In the parts in which it came, for what is too large to be copied into one. */
export async function readParts({ body }: Response, onPart?: OnPart): Promise<Uint8Array<ArrayBuffer>[]> {
  const reader = body?.getReader()
  const parts: Uint8Array<ArrayBuffer>[] = []
  let size = 0
  for (let part = await reader?.read(); part?.value; part = await reader?.read()) {
    parts.push(part.value)
    size += part.value.length
    onPart?.(size)
  }
  return parts
}

export async function readBody(response: Response, onPart?: OnPart): Promise<Uint8Array> {
  const parts = await readParts(response, onPart)
  const bytes = new Uint8Array(parts.reduce((size, { length }) => size + length, 0))
  let at = 0
  for (const part of parts) {
    bytes.set(part, at)
    at += part.length
  }
  return bytes
}
