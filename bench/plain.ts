// Rails without a framework, with which the application's rails are compared.
import { RAIL_COUNT, TILE_COUNT, TILE_GAP, TILE_WIDTH } from './railSizes'

const RAIL_HEIGHT = 240
const RAILS_AHEAD = 6
const TILES_BEHIND = 2
const TILES_AHEAD = 8

const div = (className: string, textContent = '') =>
  Object.assign(document.createElement('div'), { className, textContent })

const page = document.getElementById('rails') as HTMLElement
/**
 * Each rail remembers its own focused tile, so that returning to it continues there. `tiles` holds
 * the elements that are in the page now, by their index.
 */
const rails = Array.from({ length: RAIL_COUNT }, (_, index) => {
  const row = div('tiles')
  page.append(div('name', `Rail ${index + 1}`), row)
  return { index, row, focusedTile: 0, tiles: new Map<number, HTMLElement>() }
})
type Rail = (typeof rails)[number]

function tileOf(rail: Rail, index: number): HTMLElement {
  // Asking again for a tile gives the same element, so callers needn't know whether it is
  // rendered. The order of the elements doesn't matter, because `left` places them: index 3 is at
  // 960 px.
  const existing = rail.tiles.get(index)
  if (existing) return existing
  const tile = div('tile', `${rail.index + 1}.${index + 1}`)
  tile.dataset.focusKey = `home-rail-${rail.index}-${index}`
  tile.style.left = `${index * (TILE_WIDTH + TILE_GAP)}px`
  rail.tiles.set(index, tile)
  return rail.row.appendChild(tile)
}

let current = rails[0] as Rail

function renderNearbyTiles(): void {
  for (const rail of rails) {
    // With the focus on rail 10, rails 9 to 15 keep tiles.
    const isNear = rail.index >= current.index - 1 && rail.index < current.index + RAILS_AHEAD
    const first = Math.max(0, rail.focusedTile - TILES_BEHIND)
    // A focus on tile 10 keeps tiles 8 to 18. For a distant rail, -1 makes the first loop do
    // nothing and the second remove all its tiles.
    const last = isNear ? Math.min(TILE_COUNT - 1, rail.focusedTile + TILES_AHEAD) : -1
    for (let index = first; index <= last; index++) tileOf(rail, index)
    for (const [index, tile] of rail.tiles) {
      if (index >= first && index <= last) continue
      tile.remove()
      rail.tiles.delete(index)
    }
  }
}

const setFocused = (isFocused: boolean) =>
  tileOf(current, current.focusedTile).toggleAttribute('data-focused', isFocused)

addEventListener('keydown', ({ key }) => {
  // Must come before `current` or its tile changes, since the attribute is taken off whatever is
  // current.
  setFocused(false)
  if (key === 'ArrowDown' || key === 'ArrowUp') {
    // Beyond the first or last rail the lookup gives undefined, and the focus stays.
    current = rails[current.index + (key === 'ArrowDown' ? 1 : -1)] ?? current
    page.style.transform = `translateY(${-current.index * RAIL_HEIGHT}px)`
  } else if (key === 'ArrowRight' || key === 'ArrowLeft') {
    current.focusedTile = Math.max(0, Math.min(TILE_COUNT - 1, current.focusedTile + (key === 'ArrowRight' ? 1 : -1)))
    current.row.style.transform = `translateX(${-current.focusedTile * (TILE_WIDTH + TILE_GAP)}px)`
  }
  setFocused(true)
  // The timeout is set in the next frame and runs after it, so creating and removing tiles doesn't
  // delay the frame that shows the move.
  requestAnimationFrame(() => setTimeout(renderNearbyTiles))
})
renderNearbyTiles()
setFocused(true)
