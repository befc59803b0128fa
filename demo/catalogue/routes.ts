// The files of the deployment's storage, which are created on request, and the search.
import type { DemoRequest, DemoRoute } from '../http'
import { json, textResponse } from '../http'
import { latestPodcastEpisodes } from './audioItems'
import { bundleFile, categorySorting, FOLDER_DEFINITIONS, FOLDERS, type Folder } from './folders'
import { guideFile, parseGuideDay, programDetails } from './guide'
import type { RequestContext } from './itemFields'
import { actorsOf, curatedList, latestEpisodes, providers, relatedTitles, unitList } from './lists'
import { radioGuide } from './liveItems'
import { search } from './search'

/**
 * Taken anew for each request and rounded down to whole seconds, so one response uses a single
 * time throughout.
 */
const contextOf = ({ origin }: DemoRequest): RequestContext => ({ origin, now: Math.floor(Date.now() / 1000) })

/** `path` is relative to the deployment's folder. */
function file(path: string, createContent: (context: RequestContext, ...parts: string[]) => unknown): DemoRoute {
  // `path` is the source of a regular expression, not plain text. Its dots need escaping, and its
  // capture groups become the arguments after `context`.
  return {
    path: new RegExp(`^/storage/eu/demo-main/${path}$`),
    // Undefined content is passed on as undefined rather than serialised. That is how the creators
    // below report an unknown list, title or day.
    respond: (request, ...parts) => {
      const content = createContent(contextOf(request), ...parts)
      return content === undefined ? undefined : json(content)
    },
  }
}

/**
 * A single capture group that admits only the names in `FOLDERS`, which is what justifies the
 * casts to `Folder` below.
 */
const FOLDER = `(${FOLDERS.join('|')})`

/**
 * Capture groups map to parameters by position, so adding one to a pattern shifts those after it.
 * The lists of songs and episodes use a non-capturing group for the folder for this reason: their
 * first argument is "pods" or "songs", the key that `unitList` looks up. Curated lists accept
 * "mixed" besides the folders.
 */
export const catalogueRoutes: DemoRoute[] = [
  file(`${FOLDER}/bundles/(\\w+)_bundle_v3\\.json`, (context, folder, bundle = '') =>
    bundleFile(folder as Folder, bundle, context),
  ),
  file(`${FOLDER}/bundles/global-category-sorting\\.json`, categorySorting),
  file(`${FOLDER}/details/(\\w+)_details\\.json`, (context, folder, id = '') =>
    FOLDER_DEFINITIONS[folder as Folder].item(id, context),
  ),
  file(`(movies|series)/actors/(\\w+)_bundle_actors\\.json`, (_, folder, bundle = '') =>
    actorsOf(folder as 'movies' | 'series', bundle),
  ),
  file(`(${FOLDERS.join('|')}|mixed)/lists/(\\w+)_list\\.json`, (context, folder = '', name = '') =>
    curatedList(folder, name, context),
  ),
  file(`${FOLDER}/related/(\\w+)_related\\.json`, (context, folder, id = '') =>
    relatedTitles(folder as Folder, id, context),
  ),
  file('(movies|series)/search/popular\\.json', (context, folder = '') => curatedList(folder, 'popular', context)?.[0]),
  file('series/latest/latest\\.json', latestEpisodes),
  file('podcasts/latest/latest\\.json', latestPodcastEpisodes),
  file('(?:podcasts|albums)/(pods|songs)-lists/(\\w+)_list\\.json', (context, kind = '', name = '') =>
    unitList(kind, name, context),
  ),
  file('radios/epg/st1_(\\d+-\\d+-\\d{4})_minified_bundle\\.json', ({ now }, day = '') => {
    // `now` is handed over along with the day from the file name. If no date results, `radioGuide`
    // isn't called and the falsy value is returned.
    const date = parseGuideDay(day, now)
    return date && radioGuide(date)
  }),
  file('providers/providers\\.json', ({ origin }) => providers(origin)),
  file('channels/epg/(\\w+)_(\\d+-\\d+-\\d{4})_minified_bundle\\.json', (context, bundle = '', day = '') => {
    // The bundle may itself contain underscores, because the date's form settles where it ends:
    // "news_24_5-1-2026" splits into "news_24" and "5-1-2026".
    const date = parseGuideDay(day, context.now)
    return date && guideFile(bundle, date, context)
  }),
  file('channels/epg/details/(\\w+)_(\\d+-\\d+-\\d{4})_details\\.json', (context, channel = '', day = '') => {
    // Here the first part of the file name is a channel, not a bundle as in the route above.
    const date = parseGuideDay(day, context.now)
    return date && programDetails(channel, date, context)
  }),
  {
    path: /^\/api\/v1\/search\/get$/,
    // A missing or empty `token` ends the request with status 401 before any search runs. Unlike
    // the storage files, this route builds its response itself, so it doesn't go through `file`.
    respond: request => {
      if (!request.query.get('token')) return textResponse(401, 'Not signed in')
      return json(search(request.query.get('q') ?? '', contextOf(request)))
    },
  },
]
