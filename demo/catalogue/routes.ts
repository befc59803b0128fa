// The addresses of the catalogue: files of the deployment's storage, made on request, and the search.
import type { DemoRequest, DemoRoute } from '../http'
import { json, textResponse } from '../http'
import { latestPodcastEpisodes } from './audioItems'
import { bundleOf, categorySorting, FOLDER_DEFINITIONS, FOLDERS, type Folder } from './folders'
import { guideDay, guideFile, programDetails } from './guide'
import { actorsOf, curatedList, latestEpisodes, providers, relatedTitles, unitList } from './lists'
import { radioGuide } from './liveItems'
import { search } from './search'
import type { RequestContext } from './titleParts'

const occasionOf = ({ origin }: DemoRequest): RequestContext => ({ origin, now: Math.floor(Date.now() / 1000) })

/** `path` stands behind the deployment's folder. */
function file(path: string, make: (occasion: RequestContext, ...parts: string[]) => unknown): DemoRoute {
  return {
    path: new RegExp(`^/storage/eu/demo-main/${path}$`),
    answer: (call, ...parts) => {
      const content = make(occasionOf(call), ...parts)
      return content === undefined ? undefined : json(content)
    },
  }
}

const FOLDER = `(${FOLDERS.join('|')})`

export const catalogueRoutes: DemoRoute[] = [
  file(`${FOLDER}/bundles/(\\w+)_bundle_v3\\.json`, (occasion, folder, bundle = '') =>
    bundleOf(folder as Folder, bundle, occasion),
  ),
  file(`${FOLDER}/bundles/global-category-sorting\\.json`, categorySorting),
  file(`${FOLDER}/details/(\\w+)_details\\.json`, (occasion, folder, id = '') =>
    FOLDER_DEFINITIONS[folder as Folder].item(id, occasion),
  ),
  file(`(movies|series)/actors/(\\w+)_bundle_actors\\.json`, (_, folder, bundle = '') =>
    actorsOf(folder as 'movies' | 'series', bundle),
  ),
  file(`(${FOLDERS.join('|')}|mixed)/lists/(\\w+)_list\\.json`, (occasion, folder = '', name = '') =>
    curatedList(folder, name, occasion),
  ),
  file(`${FOLDER}/related/(\\w+)_related\\.json`, (occasion, folder, id = '') =>
    relatedTitles(folder as Folder, id, occasion),
  ),
  file(
    '(movies|series)/search/popular\\.json',
    (occasion, folder = '') => curatedList(folder, 'popular', occasion)?.[0],
  ),
  file('series/latest/latest\\.json', latestEpisodes),
  file('podcasts/latest/latest\\.json', latestPodcastEpisodes),
  file('(?:podcasts|albums)/(pods|songs)-lists/(\\w+)_list\\.json', (occasion, kind = '', name = '') =>
    unitList(kind, name, occasion),
  ),
  file('radios/epg/st1_(\\d+-\\d+-\\d{4})_minified_bundle\\.json', ({ now }, day = '') => {
    const date = guideDay(day, now)
    return date && radioGuide(date)
  }),
  file('providers/providers\\.json', ({ origin }) => providers(origin)),
  file('channels/epg/(\\w+)_(\\d+-\\d+-\\d{4})_minified_bundle\\.json', (occasion, bundle = '', day = '') => {
    const date = guideDay(day, occasion.now)
    return date && guideFile(bundle, date, occasion)
  }),
  file('channels/epg/details/(\\w+)_(\\d+-\\d+-\\d{4})_details\\.json', (occasion, channel = '', day = '') => {
    const date = guideDay(day, occasion.now)
    return date && programDetails(channel, date, occasion)
  }),
  {
    path: /^\/api\/v1\/search\/get$/,
    answer: call => {
      if (!call.query.get('token')) return textResponse(401, 'Not signed in')
      return json(search(call.query.get('q') ?? '', occasionOf(call)))
    },
  },
]
