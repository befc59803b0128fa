/** Adds an empty line between the paragraphs of an operator's text. */
export const separateParagraphs = (text = ''): string => text.replaceAll('\n', '\n\n').trim()
