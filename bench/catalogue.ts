// Takes a catalogue of 20,000 films into the content store, and watches how long the page stands still meanwhile.
import { contentStore } from '../src/app/stores/contentStore'

const CATEGORIES = 40
const FILMS = 500

const film = (id: string) => ({
  _id: id,
  name: `Film ${id}`,
  images: { poster: `${id}-poster.jpg`, widescreen: `${id}-wide.jpg`, square: '', background: '', tile: '', logo: '' },
  translations: [
    { name: 'English', description: `Film ${id}` },
    { name: 'Deutsch', description: `Film ${id}` },
  ],
  genres: ['Drama', 'Thriller'],
  duration: '5400',
  parental: { enabled: false, ratings: [] },
  payperview: {},
  upsell: false,
  streams: {},
  releaseschedules: {},
})

const bundle = {
  categories: Array.from({ length: CATEGORIES }, (_, category) => ({
    category_id: `c${category}`,
    translations: [{ name: 'English', description: `Category ${category}` }],
    movies: Array.from({ length: FILMS }, (_, index) => film(`${category}-${index}`)),
  })),
}

async function ingest() {
  let longest = 0
  let last = performance.now()
  const look = () => {
    const now = performance.now()
    longest = Math.max(longest, now - last)
    last = now
    frame = requestAnimationFrame(look)
  }
  let frame = requestAnimationFrame(look)
  const start = performance.now()
  await contentStore.getState().setBundlesByConfig('Movies', bundle)
  const total = performance.now() - start
  await new Promise(requestAnimationFrame)
  cancelAnimationFrame(frame)
  return { items: contentStore.getState().moviesListFlat.size, total, longest }
}

Object.assign(window, { ingest })
