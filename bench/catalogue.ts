// Measures how long a catalogue of 20,000 films blocks the page.
import { appStore } from '../src/base/app/stores/appStore'
import { contentStore } from '../src/base/app/stores/contentStore'
import { deviceStore } from '../src/base/app/stores/deviceStore'
import { registerAdapters } from '../src/services/content/adapters/registerAdapters'
import { getRecommendedContentByType } from '../src/services/profiles/taste/recommended'
import { writeRecommendation } from '../src/services/profiles/taste/tally'

const CATEGORIES = 40
/**
 * 40 categories of 500 films make the 20,000.
 */
const FILMS = 500

/**
 * The last digit of the id picks the first genre: `3-7` becomes a drama, `3-10` a crime film. Half
 * of the films thus match the genre that `recommend` writes.
 */
const film = (id: string) => ({
  _id: id,
  name: `Film ${id}`,
  images: { poster: `${id}-poster.jpg`, widescreen: `${id}-wide.jpg`, square: '', background: '', tile: '', logo: '' },
  translations: [
    { name: 'English', description: `Film ${id}` },
    { name: 'Deutsch', description: `Film ${id}` },
  ],
  genres: [Number(id.slice(-1)) % 2 ? 'Drama' : 'Crime', 'Thriller'].map(t => [
    { l: 'Deutsch', t },
    { l: 'English', t },
  ]),
  duration: '5400',
  parental: { enabled: false, ratings: [] },
  payperview: {},
  upsell: false,
  streams: {},
  releaseschedules: {},
})

/**
 * Built when the module loads, so its creation doesn't count in `measure`. The category in each id
 * keeps ids distinct across categories.
 */
const bundle = {
  categories: Array.from({ length: CATEGORIES }, (_, category) => ({
    category_id: `c${category}`,
    translations: [{ name: 'English', description: `Category ${category}` }],
    movies: Array.from({ length: FILMS }, (_, index) => film(`${category}-${index}`)),
  })),
}

async function measure(work: () => Promise<unknown>) {
  let longest = 0
  let last = performance.now()
  const onFrame = () => {
    const now = performance.now()
    // While work blocks the main thread no frame callback runs, so the longest gap between two
    // callbacks shows the longest block.
    longest = Math.max(longest, now - last)
    last = now
    frame = requestAnimationFrame(onFrame)
  }
  let frame = requestAnimationFrame(onFrame)
  const start = performance.now()
  await work()
  const total = performance.now() - start
  // Waits for one more frame, because a block at the end of `work` shows only in the next
  // callback. `onFrame` was requested earlier and so runs before this one in the same frame.
  await new Promise(requestAnimationFrame)
  cancelAnimationFrame(frame)
  return { total, longest }
}

async function ingest() {
  const times = await measure(() => contentStore.getState().setBundlesByConfig('Movies', bundle))
  return { items: contentStore.getState().moviesListFlat.size, ...times }
}

async function recommend() {
  registerAdapters()
  appStore.setState({ selectedLanguage: 'English' })
  deviceStore.setState({ isConnectedToNetwork: true })
  await writeRecommendation({ contentType: 'Movies', genres: [[{ l: 'English', t: 'Drama' }]] })
  let items = 0
  const times = await measure(async () => {
    // `measure` drops the result of `work`, so the count leaves through the outer variable.
    items = (await getRecommendedContentByType('Movies')).length
  })
  return { items, ...times }
}

// Functions of a module aren't global; on `window`, a script evaluated in the page can call them.
Object.assign(window, { ingest, recommend })
