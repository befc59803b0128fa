// The names under which the chunks of a large file are stored.

export const pieceName = (name: string, index: number): string => `${name} part ${index}`

export const fileNameOfPiece = (name: string): string => name.replace(/ part \d+$/, '')
