import { Event } from '../../app/event'
import type { CatchupOptions, PlayOptions, WatchingChange } from '../../app/items/adapterTypes'
import { showUnavailableToast } from '../../app/items/showUnavailableToast'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { epgStore } from '../../app/stores/epgStore'
import { mustPayFor } from '../../commerce/service/entitlements'
import type { ContentItem } from '../../schemas/contentItem'
import type { WatchingEntry } from '../../schemas/watchings'
import { findCurrentChannelProgram } from '../guide/channelProgram'
import { isProgramEligibleForContinue } from '../guide/continuePrograms'
import { reloadEpgChannels } from '../guide/epgBundles'
import { guideOfChannel } from '../guide/guideOfChannel'
import { findChannelPosition } from '../playback/channelList'
import { toStorableProgress } from '../playback/watchingEntries'
import { BaseContentAdapter, type WatchingProgress } from './baseContentAdapter'

const GUIDE_RELOAD_PAUSE_MS = 3_600_000

export class ChannelAdapter extends BaseContentAdapter<'Channels'> {
  readonly type = 'Channels'
  readonly uiConfig = {
    ...this.baseUIConfig,
    top10TileShape: 'Square',
    top10ImageVariant: 'square',
    castoolaAdType: 'v',
    ppvDisplayName: 'Channel',
  } as const

  // The details of a channel are those of the programme on air. Without one there is nothing to show, so it plays. Only
  // what is sold has an offer there.
  navigateToDetails(item: ContentItem): void {
    const place = findChannelPosition(item._id)
    const programs = findCurrentChannelProgram(item)
    if (!place || !(programs.program || mustPayFor(item))) this.play(item)
    else {
      this.setNavState({ item, ...place, ...programs })
      Navigation.push(this.detailsRoute, { contentId: item._id })
    }
  }

  play(item: ContentItem, { fromRecommendations = false }: PlayOptions = {}): void {
    const place = findChannelPosition(item._id)
    if (!place) {
      showUnavailableToast()
      return
    }
    const { program, ...programs } = findCurrentChannelProgram(item)
    const hasGuide = epgStore.getState().epgTv.length > 0
    // With nothing on air, the programme stays that was there before.
    this.setNavState({ item, ...place, ...programs, ...((program || !hasGuide) && { program }) })
    void reloadGuideWithout(item)

    const currentRoute = Navigation.getCurrentRoute()?.name ?? ''
    if (fromRecommendations) resetTo(this.playerRoute)
    else if (currentRoute === this.playerRoute) Event.emit('player_reload')
    else if (currentRoute.includes('Player')) Navigation.replace(this.playerRoute)
    else Navigation.navigate(this.playerRoute)
  }

  // A grid may hold channels that stand in no category.
  override onGridItemPress(item: ContentItem): void {
    this.setNavState({ item, ...findChannelPosition(item._id), ...findCurrentChannelProgram(item) })
    void reloadGuideWithout(item)
    this.navigateToPlayer()
  }

  // A past programme: the one given, else the one at the index, else the one on air.
  override playCatchup(item: ContentItem, options: CatchupOptions = {}): void {
    const guide = findCurrentChannelProgram(item)
    const programIndex = options.programIndex ?? (options.program ? 0 : Math.max(guide.programIndex, 0))
    const program = options.program ?? guide.programList[programIndex]
    if (!program) return
    const programList = options.programList ?? guide.programList
    this.setNavState({
      item,
      ...findChannelPosition(item._id),
      program,
      programIndex,
      programListIndex: programIndex,
      programList,
    })

    const { startType = '', fromRecommendations } = options
    if (fromRecommendations) resetTo(this.playerRoute, { startType })
    else Navigation.navigate(ScreenNames.CatchupTV_Player, { startType })
  }

  override navigateToPlayer({ startType }: { startType?: string } = {}): void {
    if (startType) Navigation.navigate(ScreenNames.CatchupTV_Player, { startType })
    else Navigation.navigate(this.playerRoute)
  }

  // Each update also clears away, on all channels, the programmes that can't be watched on any more. A recorded
  // one can, for as long as it is kept.
  override handleWatching(change: WatchingChange): void {
    const { newProfile } = change
    const recorded = new Set(newProfile.recordings?.map(({ program }) => program?.i))
    const channels = newProfile.watchings?.channels?.map((entry: WatchingEntry) => this.withoutEnded(entry, recorded))
    if (channels) newProfile.watchings = { ...newProfile.watchings, channels }
    super.handleWatching(change)
  }

  private withoutEnded(entry: WatchingEntry, recorded: ReadonlySet<string | undefined>): WatchingEntry {
    const channel = this.getFlatList().get(entry._id)
    if (!entry.programs || !channel) return entry
    const programs = entry.programs.filter(
      program => recorded.has(program._id) || isProgramEligibleForContinue({ program, channel }),
    )
    return { ...entry, programs }
  }

  protected override watchedPart(
    { props, position: told }: WatchingChange,
    previous?: WatchingEntry,
  ): WatchingProgress {
    const programs = previous?.programs ?? []
    if (!props?.program) return { kind: 'programs', programs }
    const { i, n, d, r, l, m } = props.program
    const [s, e] = [Number(props.program.s), Number(props.program.e)]
    const { duration, position } = toStorableProgress({ duration: e - s, position: told })
    // Players tell either the seconds since the programme's start or the time of day.
    const watched = { _id: i!, n, s, e, d, r, l, m, duration, position: position > s ? position - s : position }
    const before = programs.find(({ _id }) => _id === i)
    return { kind: 'programs', programs: [...programs.filter(({ _id }) => _id !== i), { ...before, ...watched }] }
  }
}

let lastGuideReload = Number.NEGATIVE_INFINITY

// The channel plays at once; its programmes are there the next time. Some channels never have any, so this isn't done at
// every press, unless the guide didn't come.
async function reloadGuideWithout(channel: ContentItem): Promise<void> {
  const { epgTv } = epgStore.getState()
  const isDue = Date.now() - lastGuideReload >= GUIDE_RELOAD_PAUSE_MS
  if (!isDue || epgTv.length === 0 || guideOfChannel(epgTv, channel._id)) return
  lastGuideReload = Date.now()
  if (!(await reloadEpgChannels())) lastGuideReload = Number.NEGATIVE_INFINITY
}

const resetTo = (name: string, params?: { startType: string }) => Navigation.reset({ routes: [{ name, params }] })
