// The names under which the chunks of a large file are stored.

export const chunkName = (name: string, index: number): string => `${name} part ${index}`

export const fileNameOfChunk = (name: string): string => name.replace(/ part \d+$/, '')
