// Our own icons, in the format of the icon set.
import type { IconDefinition, IconName } from '@fortawesome/free-solid-svg-icons'

export const glyph = (name: string, width: number, path: string): IconDefinition => ({
  prefix: 'fas',
  iconName: name as IconName,
  icon: [width, 512, [], '', path],
})

export const xmark = glyph(
  'xmark',
  384,
  'M75 117 192 233 309 117 331 139 215 256 331 373 309 395 192 279 75 395 53 373 169 256 53 139Z',
)

export const playOutline = glyph(
  'play-outline',
  448,
  'M60 32A40 40 0 0 0 32 72V440A40 40 0 0 0 92 474L420 290A39 39 0 0 0 420 222L92 38A40 40 0 0 0 60 32ZM76 80 390 256 76 432Z',
)

/** A stack of cards. */
export const rectangleHistory = glyph(
  'rectangle-history',
  512,
  [
    'M64 192H448a64 64 0 0 1 64 64V416a64 64 0 0 1-64 64H64a64 64 0 0 1-64-64V256a64 64 0 0 1 64-64Z',
    'M64 224a32 32 0 0 0-32 32V416a32 32 0 0 0 32 32H448a32 32 0 0 0 32-32V256a32 32 0 0 0-32-32Z',
    'M64 112H448a16 16 0 0 1 0 32H64a16 16 0 0 1 0-32Z',
    'M112 32H400a16 16 0 0 1 0 32H112a16 16 0 0 1 0-32Z',
  ].join(''),
)
