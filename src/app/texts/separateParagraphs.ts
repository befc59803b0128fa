/** A long text with an empty line wherever the operator has begun a new one. */
export const separateParagraphs = (text = ''): string => text.replaceAll('\n', '\n\n').trim()
