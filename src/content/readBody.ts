/** The parts of an answer, as they come: some are too large for the memory. */
export async function* readBodyChunks({ body }: Response): AsyncGenerator<Uint8Array<ArrayBuffer>> {
  const reader = body?.getReader()
  for (let part = await reader?.read(); part?.value; part = await reader?.read()) yield part.value
}

/** `onPart` learns how many bytes have arrived by then, and ends it all when it throws. */
export async function readBody(response: Response, onPart?: (size: number) => void): Promise<Uint8Array<ArrayBuffer>> {
  const parts: Uint8Array[] = []
  let size = 0
  for await (const part of readBodyChunks(response)) {
    parts.push(part)
    size += part.length
    onPart?.(size)
  }
  const bytes = new Uint8Array(size)
  let at = 0
  for (const part of parts) {
    bytes.set(part, at)
    at += part.length
  }
  return bytes
}
