const SHAPES = {
  square: { ratio: 1, tileType: 'Square' },
  widescreen: { ratio: 16 / 9, tileType: 'Widescreen' },
  poster: { ratio: 2 / 3, tileType: 'Rectangle' },
} as const

export function promoArtworkGeometry(cardHeight: number, shape: string | undefined) {
  const { ratio, tileType } = SHAPES[shape === 'widescreen' || shape === 'poster' ? shape : 'square']
  const inset = Math.round(cardHeight * 0.06)
  const height = cardHeight - 2 * inset
  return { inset, height, width: Math.round(height * ratio), tileType }
}
