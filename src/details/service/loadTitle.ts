// What a details page shows. Loading changes nothing, so an answer that comes too late can simply be dropped.

import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { OFFLINE_FALLBACK_MS } from '../../app/constants'
import type { DetailsFetchResult } from '../../app/items/adapterTypes'
import { customerCountry } from '../../app/items/ageRating'
import { getContentAdapter } from '../../app/items/contentAdapters'
import { isReleased } from '../../app/items/releaseWindow'
import { withTimeout } from '../../app/requests/withTimeout'
import type { Route } from '../../app/routes/routeTree'
import { ScreenNames as S } from '../../app/routes/screenNames'
import { contentStore } from '../../app/stores/contentStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { profileStore } from '../../app/stores/profileStore'
import {
  buildPodcastEpisodeDetailsItem,
  type EpisodeRequest,
  resolvePodcastEpisode,
} from '../../content/adapters/audio/podcastEpisode'
import { filterSeriesSeasons } from '../../content/adapters/seriesAdapter'
import { stampCourseSubItems, stampSeriesSubItems } from '../../content/adapters/subItemStamps'
import { isFinalResponse } from '../../content/fetchJson'
import { findProgramIndex, withDetails } from '../../content/guide/programDetails'
import type { ContentItem } from '../../schemas/contentItem'
import type { EpgProgram } from '../../schemas/epg'
import type { DetailsItem } from './detailsItem'
import { fetchGuideDay, findContentData } from './fetchContentData'
import type { PageEpisode } from './pageEpisode'
import { dayOf } from './useProgramDetails'

/** The route names only a programme's channel: which programme is meant stands in the navigation state, for now. */
export type TitleRequest = {
  contentId: string
  screenName: string
  program?: EpgProgram
  programList?: EpgProgram[]
  /** Of a podcast's episode: what the route asks for, and what the navigation state holds. */
  episode?: Omit<EpisodeRequest, 'contentId' | 'fetchShow'>
}

export type LoadedTitle = {
  data: DetailsItem
  /** Of a programme or a recording. */
  channel?: ContentItem
  /** Where a programme stands among those of its day. */
  guide?: { programIndex: number; programList: EpgProgram[] }
  podcast?: PageEpisode
}

/**
 * "missing": it couldn't be had. "outage": the service has answered that it can't. "gone": the service doesn't know it, or not any more.
 * "hidden": outside its release window. "no-episode": the podcast is there, but not this episode.
 */
export type TitleLoadResult = LoadedTitle | 'hidden' | Failure | 'no-episode'

/** To be asked when the page opens: later, the navigation state may name another programme. */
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
  const found = await findContentData(contentId, screenName)
  if (found.kind !== 'ok') return failureOf(found)
  const { item } = found
  // What was downloaded in time can still be watched on the way.
  const { isConnectedToNetwork } = deviceStore.getState()
  if (isConnectedToNetwork && !isReleased(item, serviceTimeSeconds(), customerCountry())) return 'hidden'
  if (screenName === S.Seasons) {
    return { data: stampSeriesSubItems(filterSeriesSeasons(item, serviceTimeSeconds(), customerCountry())) }
  }
  return { data: screenName === S.Course ? stampCourseSubItems(item) : item }
}

type Failure = 'missing' | 'outage' | 'gone'
const failureOf = (answer: DetailsFetchResult): Failure =>
  isFinalResponse(answer) ? 'gone' : 'isOutage' in answer ? 'outage' : 'missing'

async function loadEpisode(contentId: string, asked: NonNullable<TitleRequest['episode']>): Promise<TitleLoadResult> {
  let failure = 'missing' as Failure
  const fetchShow = async () => {
    const show = await findContentData(contentId, 'Podcasts')
    failure = failureOf(show)
    return show.kind === 'ok' ? show.item : undefined
  }
  const found = await resolvePodcastEpisode({ ...asked, contentId, fetchShow })
  if (found.status !== 'ok') return found.status === 'failed' ? failure : 'no-episode'
  return { data: buildPodcastEpisodeDetailsItem(found.show, found.episode), podcast: found }
}

const lineup = () => getContentAdapter('Channels').getFlatList()

/** Of a channel that isn't in the line-up. */
const channelFailure = (): Failure => (lineup().size > 0 ? 'gone' : 'missing')

/** Without that file a page shows what the guide knows of the programme, and waits no longer for the rest. */
const guideDay = async (channelId: string, day: Date, program: EpgProgram | undefined) =>
  (await withTimeout(fetchGuideDay(channelId, day, program), OFFLINE_FALLBACK_MS)) ?? []

async function loadProgram({ contentId, program: chosen, programList = [] }: TitleRequest): Promise<TitleLoadResult> {
  const programs = await guideDay(contentId, dayOf(chosen), chosen)
  const channel = lineup().get(contentId)
  if (!channel) return channelFailure()
  const programIndex = findProgramIndex(programs, chosen)
  const data = { ...channel, program: withDetails(chosen, programs) } as DetailsItem
  return { data, channel, guide: { programIndex, programList } }
}

// A recording outlives its channel's place in the line-up.
async function resolveRecordingFromProfile({ contentId, program: chosen }: TitleRequest): Promise<TitleLoadResult> {
  const { recordings = [] } = profileStore.getState().currentProfile
  const stored = recordings.find(({ _id, program }) => _id === contentId && program?.i === chosen?.i)
  const channel = lineup().get(contentId) ?? (stored as ContentItem | undefined)
  if (!channel) return channelFailure()
  const program = await withCredits(contentId, (stored?.program ?? chosen) as EpgProgram | undefined)
  return { data: { ...channel, program, _contentType: 'Recordings' } as DetailsItem, channel }
}

/** A profile keeps no credits with a recording. The file of its day has them, for as long as there is one. */
async function withCredits(channelId: string, program: EpgProgram | undefined): Promise<EpgProgram | undefined> {
  if (!program?.s || !deviceStore.getState().isConnectedToNetwork) return program
  const day = new Date(Number(program.s) * 1000)
  return { ...program, mt: withDetails(program, await guideDay(channelId, day, program)).mt }
}
