/** Reads a response body in chunks as they arrive. */
export async function* readBodyChunks({ body }: Response): AsyncGenerator<Uint8Array<ArrayBuffer>> {
  const reader = body?.getReader()
  for (let chunk = await reader?.read(); chunk?.value; chunk = await reader?.read()) yield chunk.value
}

/** `onProgress` receives the number of bytes that have arrived. If it throws, reading stops. */
export async function readBody(
  response: Response,
  onProgress?: (size: number) => void,
): Promise<Uint8Array<ArrayBuffer>> {
  const chunks: Uint8Array[] = []
  let size = 0
  for await (const chunk of readBodyChunks(response)) {
    chunks.push(chunk)
    size += chunk.length
    onProgress?.(size)
  }
  const bytes = new Uint8Array(size)
  let offset = 0
  for (const chunk of chunks) {
    bytes.set(chunk, offset)
    offset += chunk.length
  }
  return bytes
}
