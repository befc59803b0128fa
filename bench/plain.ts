// What a browser can do at best: the same rails in plain elements, all of them drawn from the start.
import { RAILS, TILE_GAP, TILE_WIDTH, TILES } from './measures'

const page = document.getElementById('page') as HTMLElement
const rails = document.getElementById('rails') as HTMLElement
const tiles: HTMLElement[][] = []

for (let rail = 0; rail < RAILS; rail++) {
  const name = Object.assign(document.createElement('div'), { className: 'name', textContent: `Rail ${rail + 1}` })
  const view = Object.assign(document.createElement('div'), { className: 'rail' })
  const row = Object.assign(document.createElement('div'), { className: 'tiles' })
  tiles.push(
    Array.from({ length: TILES }, (_, tile) => {
      const element = Object.assign(document.createElement('div'), {
        className: 'tile',
        textContent: `${rail + 1}.${tile + 1}`,
      })
      element.dataset.focusKey = `home-rail-${rail}-${tile}`
      row.append(element)
      return element
    }),
  )
  view.append(row)
  rails.append(name, view)
}

const places = tiles.map(() => 0)
let rail = 0
const focused = () => tiles[rail]?.[places[rail] ?? 0]

function glide(view: HTMLElement, side: 'scrollLeft' | 'scrollTop', offset: number): void {
  const before = view[side]
  view[side] = offset
  const late = view[side] - before
  if (!late) return
  const axis = side === 'scrollLeft' ? 'translateX' : 'translateY'
  view.firstElementChild?.animate([{ transform: `${axis}(${late}px)` }, { transform: 'none' }], {
    duration: 150,
    easing: 'ease-out',
  })
}

function show(): void {
  const tile = focused()
  const view = tile?.parentElement?.parentElement
  if (!tile || !view) return
  tile.setAttribute('data-focused', '')
  glide(view, 'scrollLeft', (places[rail] ?? 0) * (TILE_WIDTH + TILE_GAP))
  glide(page, 'scrollTop', view.offsetTop - 120)
}

addEventListener('keydown', event => {
  const step = { ArrowRight: 1, ArrowLeft: -1 }[event.key] ?? 0
  const line = { ArrowDown: 1, ArrowUp: -1 }[event.key] ?? 0
  if (!step && !line) return
  event.preventDefault()
  focused()?.removeAttribute('data-focused')
  rail = Math.max(0, Math.min(RAILS - 1, rail + line))
  places[rail] = Math.max(0, Math.min(TILES - 1, (places[rail] ?? 0) + step))
  show()
})
show()
