// What a browser can do at best. Only tiles near the window exist, and they are made after the frame: a key moves one
// attribute and one transform.
import { RAIL_COUNT, TILE_COUNT, TILE_GAP, TILE_WIDTH } from './railSizes'

const RAIL_HEIGHT = 240
const RAILS_AHEAD = 6
const TILES_BEHIND = 2
const TILES_AHEAD = 8

const div = (className: string, textContent = '') =>
  Object.assign(document.createElement('div'), { className, textContent })

const page = document.getElementById('rails') as HTMLElement
const rails = Array.from({ length: RAIL_COUNT }, (_, index) => {
  const row = div('tiles')
  page.append(div('name', `Rail ${index + 1}`), row)
  return { index, row, place: 0, tiles: new Map<number, HTMLElement>() }
})
type Rail = (typeof rails)[number]

function tileOf(rail: Rail, place: number): HTMLElement {
  const drawn = rail.tiles.get(place)
  if (drawn) return drawn
  const tile = div('tile', `${rail.index + 1}.${place + 1}`)
  tile.dataset.focusKey = `home-rail-${rail.index}-${place}`
  tile.style.left = `${place * (TILE_WIDTH + TILE_GAP)}px`
  rail.tiles.set(place, tile)
  return rail.row.appendChild(tile)
}

let current = rails[0] as Rail

function drawWhatIsNear(): void {
  for (const rail of rails) {
    const isNear = rail.index >= current.index - 1 && rail.index < current.index + RAILS_AHEAD
    const first = Math.max(0, rail.place - TILES_BEHIND)
    const last = isNear ? Math.min(TILE_COUNT - 1, rail.place + TILES_AHEAD) : -1
    for (let place = first; place <= last; place++) tileOf(rail, place)
    for (const [place, tile] of rail.tiles) {
      if (place >= first && place <= last) continue
      tile.remove()
      rail.tiles.delete(place)
    }
  }
}

const mark = (isFocused: boolean) => tileOf(current, current.place).toggleAttribute('data-focused', isFocused)

addEventListener('keydown', ({ key }) => {
  mark(false)
  if (key === 'ArrowDown' || key === 'ArrowUp') {
    current = rails[current.index + (key === 'ArrowDown' ? 1 : -1)] ?? current
    page.style.transform = `translateY(${-current.index * RAIL_HEIGHT}px)`
  } else if (key === 'ArrowRight' || key === 'ArrowLeft') {
    current.place = Math.max(0, Math.min(TILE_COUNT - 1, current.place + (key === 'ArrowRight' ? 1 : -1)))
    current.row.style.transform = `translateX(${-current.place * (TILE_WIDTH + TILE_GAP)}px)`
  }
  mark(true)
  requestAnimationFrame(() => setTimeout(drawWhatIsNear))
})
drawWhatIsNear()
mark(true)
