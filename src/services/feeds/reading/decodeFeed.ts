const BYTE_ORDER_MARKS: readonly (readonly [encoding: string, ...mark: number[]])[] = [
  ['utf-8', 0xef, 0xbb, 0xbf],
  ['utf-16le', 0xff, 0xfe],
  ['utf-16be', 0xfe, 0xff],
]

/** Reads the encoding from the XML declaration, which is plain ASCII in most encodings. */
function declaredEncoding(bytes: Uint8Array): string | undefined {
  const beginning = String.fromCharCode(...bytes.subarray(0, 200))
  return /^\s*<\?xml[^>]*?\sencoding\s*=\s*["']([^"']+)/.exec(beginning)?.[1]
}

function decoderFor(encoding: string | undefined): TextDecoder | undefined {
  try {
    return encoding ? new TextDecoder(encoding) : undefined
  } catch {
    return undefined
  }
}

/**
 * The encoding comes from the byte order mark, else the server's header, else the XML declaration, else it is UTF-8.
 */
export function decodeFeed(bytes: Uint8Array, contentType = ''): string {
  const marked = BYTE_ORDER_MARKS.find(([, ...mark]) => mark.every((byte, at) => bytes[at] === byte))?.[0]
  const served = /charset\s*=\s*["']?([^"';\s]+)/i.exec(contentType)?.[1]
  const decoder = decoderFor(marked) ?? decoderFor(served) ?? decoderFor(declaredEncoding(bytes)) ?? new TextDecoder()
  return decoder.decode(bytes)
}
