/** The grids that a screen can contain, with the kind of their tiles. */
export const GRID_TYPES: Readonly<Record<string, string>> = {
  rectangle_grids: 'Rectangle',
  square_grids: 'Square',
  widescreen_grids: 'Widescreen',
  player_grids: 'Player',
  long_grids: 'Long',
  interactive_card_grids: 'InteractiveCard',
  genre_grids: 'Genre',
}

export const isRenderableGridKey = (kind: string): boolean => Object.hasOwn(GRID_TYPES, kind)
