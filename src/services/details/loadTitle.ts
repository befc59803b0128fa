import { serviceTimeSeconds } from '../../base/app/clocks/serviceClock'
import { OFFLINE_FALLBACK_MS } from '../../base/app/constants'
import type { DetailsFetchResult } from '../../base/app/items/adapterTypes'
import { customerCountry } from '../../base/app/items/ageRating'
import { getContentAdapter } from '../../base/app/items/contentAdapters'
import { isReleased } from '../../base/app/items/releaseWindow'
import { withTimeout } from '../../base/app/requests/withTimeout'
import type { Route } from '../../base/app/routes/routeTree'
import { ScreenNames as S } from '../../base/app/routes/screenNames'
import { contentStore } from '../../base/app/stores/contentStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { profileStore } from '../../base/app/stores/profileStore'
import type { ContentItem } from '../../base/schemas/contentItem'
import type { EpgProgram } from '../../base/schemas/epg'
import {
  buildPodcastEpisodeDetailsItem,
  type EpisodeRequest,
  resolvePodcastEpisode,
} from '../content/adapters/audio/podcastEpisode'
import { filterSeriesSeasons } from '../content/adapters/seriesAdapter'
import { stampCourseSubItems, stampSeriesSubItems } from '../content/adapters/subItemStamps'
import { isFinalResponse } from '../content/fetchJson'
import { findProgramIndex, withProgramDetails } from '../content/guide/programDetails'
import type { DetailsItem } from './detailsItem'
import { fetchContentDataClassified, fetchProgramsOfDay } from './fetchContentData'
import type { PageEpisode } from './pageEpisode'
import { dayOfProgram } from './useProgramDetails'

/**
 * The route of a programme's page names the channel, but not the programme, which is read from the navigation state.
 */
export type TitleRequest = {
  contentId: string
  screenName: string
  program?: EpgProgram
  programList?: EpgProgram[]
  /** For a podcast episode: the episode that the route names, and the one in the navigation state. */
  episode?: Omit<EpisodeRequest, 'contentId' | 'fetchShow'>
}

export type LoadedTitle = {
  data: DetailsItem
  /** For a programme or a recording. */
  channel?: ContentItem
  /**
   * `programIndex` is the programme's index in the file with its details, or -1. `programList` is the list from the
   * navigation state.
   */
  guide?: { programIndex: number; programList: EpgProgram[] }
  podcast?: PageEpisode
}

/**
 * "missing": the title couldn't be loaded. "outage": the service returned an error or an invalid file. "gone": the
 * title doesn't exist, or is refused. "hidden": it isn't released in the customer's country now.
 */
export type TitleLoadResult = LoadedTitle | 'hidden' | Failure | 'no-episode'

/** Must be called when the page opens: later, the navigation state may name another programme. */
export function titleRequest(contentId: string, screenName: string, route?: Route): TitleRequest {
  const { channelNav, recordingNav, podcastNav } = contentStore.getState()
  if (screenName === S.Podcast_Episode) {
    const { item: navItem, subItem: navEpisode, subItemIndex: navEpisodeIndex } = podcastNav
    const episodeIndex = route?.params?.episodeIndex as number | string | undefined
    return { contentId, screenName, episode: { navItem, navEpisode, navEpisodeIndex, episodeIndex } }
  }
  if (screenName === S.Recording) return { contentId, screenName, program: recordingNav.program ?? undefined }
  if (screenName !== S.Program) return { contentId, screenName }
  return { contentId, screenName, program: channelNav.program ?? undefined, programList: channelNav.programList }
}

export async function loadTitle(request: TitleRequest): Promise<TitleLoadResult> {
  const { contentId, screenName } = request
  if (screenName === S.Recording) return resolveRecordingFromProfile(request)
  if (screenName === S.Program) return loadProgram(request)
  if (request.episode) return loadEpisode(contentId, request.episode)
  const found = await fetchContentDataClassified(contentId, screenName)
  if (found.kind !== 'ok') return failureOf(found)
  const { item } = found
  // Without a connection, the page of a downloaded title opens even after its release window.
  const { isConnectedToNetwork } = deviceStore.getState()
  if (isConnectedToNetwork && !isReleased(item, serviceTimeSeconds(), customerCountry())) return 'hidden'
  if (screenName === S.Seasons) {
    return { data: stampSeriesSubItems(filterSeriesSeasons(item, serviceTimeSeconds(), customerCountry())) }
  }
  return { data: screenName === S.Course ? stampCourseSubItems(item) : item }
}

type Failure = 'missing' | 'outage' | 'gone'
const failureOf = (result: DetailsFetchResult): Failure =>
  isFinalResponse(result) ? 'gone' : 'isOutage' in result ? 'outage' : 'missing'

async function loadEpisode(contentId: string, request: NonNullable<TitleRequest['episode']>): Promise<TitleLoadResult> {
  let failure = 'missing' as Failure
  const fetchShow = async () => {
    const show = await fetchContentDataClassified(contentId, 'Podcasts')
    failure = failureOf(show)
    return show.kind === 'ok' ? show.item : undefined
  }
  const found = await resolvePodcastEpisode({ ...request, contentId, fetchShow })
  if (found.status !== 'ok') return found.status === 'failed' ? failure : 'no-episode'
  return { data: buildPodcastEpisodeDetailsItem(found.show, found.episode), podcast: found }
}

const lineup = () => getContentAdapter('Channels').getFlatList()

/** The failure for a channel that the line-up lacks. An empty line-up counts as not loaded yet. */
const channelFailure = (): Failure => (lineup().size > 0 ? 'gone' : 'missing')

/** Returns an empty list if the file fails to load or takes too long. */
const guideDay = async (channelId: string, day: Date, program: EpgProgram | undefined) =>
  (await withTimeout(fetchProgramsOfDay(channelId, day, program), OFFLINE_FALLBACK_MS)) ?? []

async function loadProgram({ contentId, program: chosen, programList = [] }: TitleRequest): Promise<TitleLoadResult> {
  const programs = await guideDay(contentId, dayOfProgram(chosen), chosen)
  const channel = lineup().get(contentId)
  if (!channel) return channelFailure()
  const programIndex = findProgramIndex(programs, chosen)
  const data = { ...channel, program: withProgramDetails(chosen, programs) } as DetailsItem
  return { data, channel, guide: { programIndex, programList } }
}

// The profile stores the channel with each recording, so the page also opens after the channel has left the line-up.
async function resolveRecordingFromProfile({ contentId, program: chosen }: TitleRequest): Promise<TitleLoadResult> {
  const { recordings = [] } = profileStore.getState().currentProfile
  const stored = recordings.find(({ _id, program }) => _id === contentId && program?.i === chosen?.i)
  const channel = lineup().get(contentId) ?? (stored as ContentItem | undefined)
  if (!channel) return channelFailure()
  const program = await withCredits(contentId, (stored?.program ?? chosen) as EpgProgram | undefined)
  return { data: { ...channel, program, _contentType: 'Recordings' } as DetailsItem, channel }
}

/** Recordings in the profile have no credits, so these are read from the guide's files. */
async function withCredits(channelId: string, program: EpgProgram | undefined): Promise<EpgProgram | undefined> {
  if (!program?.s || !deviceStore.getState().isConnectedToNetwork) return program
  const day = new Date(Number(program.s) * 1000)
  return { ...program, mt: withProgramDetails(program, await guideDay(channelId, day, program)).mt }
}
