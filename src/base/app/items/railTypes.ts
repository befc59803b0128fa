/** The kinds of rails and grids. */
export const RailTypeInternal = {
  Rectangle: 'Rectangle',
  Genre: 'Genre',
  Square: 'Square',
  Top10: 'Top10',
  Widescreen: 'Widescreen',
  Player: 'Player',
  Morphing: 'Morphing',
  Long: 'Long',
  Actor: 'Actor',
  Round: 'Round',
  Banner: 'Banner',
  Filter: 'Filter',
  Menu: 'Menu',
  Mixed: 'Mixed',
  Promo: 'Promo',
} as const

/**
 * Derived from the values of the object, so a new entry there extends this type too. Both share a
 * name, and one import brings both.
 */
export type RailTypeInternal = (typeof RailTypeInternal)[keyof typeof RailTypeInternal]
