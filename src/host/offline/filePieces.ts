// What the pieces of a large file are kept under.

export const pieceName = (name: string, place: number): string => `${name} part ${place}`

export const fileNameOfPiece = (name: string): string => name.replace(/ part \d+$/, '')
