import { elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { Event } from '../../../base/app/event'
import type { CatchupOptions, PlayOptions, WatchingChange } from '../../../base/app/items/adapterTypes'
import { showUnavailableToast } from '../../../base/app/items/showUnavailableToast'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { epgStore } from '../../../base/app/stores/epgStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { WatchingEntry } from '../../../base/schemas/watchings'
import { mustPayFor } from '../../commerce/entitlements'
import { findCurrentChannelProgram } from '../guide/channelProgram'
import { isProgramEligibleForContinue } from '../guide/continuePrograms'
import { reloadEpgChannels } from '../guide/epgBundles'
import { guideOfChannel } from '../guide/guideOfChannel'
import { findChannelSiblings } from '../playback/channelList'
import { toStorableProgress } from '../playback/watchingEntries'
import { BaseContentAdapter, type WatchingProgress } from './baseContentAdapter'

const GUIDE_RELOAD_INTERVAL_MS = 3_600_000

export class ChannelAdapter extends BaseContentAdapter<'Channels'> {
  readonly type = 'Channels'
  readonly uiConfig = {
    ...this.baseUIConfig,
    top10TileShape: 'Square',
    top10ImageVariant: 'square',
    castoolaAdType: 'v',
    ppvDisplayName: 'Channel',
  } as const

  // The details are those of the programme on air. Without one, they only open for a channel that must be paid for.
  navigateToDetails(item: ContentItem): void {
    const siblings = findChannelSiblings(item._id)
    const programs = findCurrentChannelProgram(item)
    if (!siblings || !(programs.program || mustPayFor(item))) this.play(item)
    else {
      this.setNavState({ item, ...siblings, ...programs })
      Navigation.push(this.detailsRoute, { contentId: item._id })
    }
  }

  play(item: ContentItem, { fromRecommendations = false }: PlayOptions = {}): void {
    const siblings = findChannelSiblings(item._id)
    if (!siblings) {
      showUnavailableToast()
      return
    }
    const { program, ...programs } = findCurrentChannelProgram(item)
    const hasGuide = epgStore.getState().epgTv.length > 0
    // If the loaded guide has no current programme for the channel, the navigation state keeps its previous one.
    this.setNavState({ item, ...siblings, ...programs, ...((program || !hasGuide) && { program }) })
    void reloadGuideIfMissing(item)

    const currentRoute = Navigation.getCurrentRoute()?.name ?? ''
    if (fromRecommendations) resetTo(this.playerRoute)
    else if (currentRoute === this.playerRoute) Event.emit('player_reload')
    else if (currentRoute.includes('Player')) Navigation.replace(this.playerRoute)
    else Navigation.navigate(this.playerRoute)
  }

  // Unlike `play`, this also plays a channel that isn't found in a category.
  override onGridItemPress(item: ContentItem): void {
    this.setNavState({ item, ...findChannelSiblings(item._id), ...findCurrentChannelProgram(item) })
    void reloadGuideIfMissing(item)
    this.navigateToPlayer()
  }

  // Without options, the programme on air plays, or else the first one in the guide.
  override playCatchup(item: ContentItem, options: CatchupOptions = {}): void {
    const guide = findCurrentChannelProgram(item)
    const programIndex = options.programIndex ?? (options.program ? 0 : Math.max(guide.programIndex, 0))
    const program = options.program ?? guide.programList[programIndex]
    if (!program) return
    const programList = options.programList ?? guide.programList
    this.setNavState({ item, ...findChannelSiblings(item._id), program, programIndex, programList })

    const { startType = '', fromRecommendations } = options
    if (fromRecommendations) resetTo(this.playerRoute, { startType })
    else Navigation.navigate(ScreenNames.CatchupTV_Player, { startType })
  }

  override navigateToPlayer({ startType }: { startType?: string } = {}): void {
    if (startType) Navigation.navigate(ScreenNames.CatchupTV_Player, { startType })
    else Navigation.navigate(this.playerRoute)
  }

  // Also removes programmes that can't be continued, except recorded ones. Channels that the catalogue lacks keep all
  // their programmes.
  override handleWatching(change: WatchingChange): void {
    const { newProfile } = change
    const recorded = new Set(newProfile.recordings?.map(({ program }) => program?.i))
    const channels = newProfile.watchings?.channels?.map((entry: WatchingEntry) => this.withoutExpired(entry, recorded))
    if (channels) newProfile.watchings = { ...newProfile.watchings, channels }
    super.handleWatching(change)
  }

  private withoutExpired(entry: WatchingEntry, recorded: ReadonlySet<string | undefined>): WatchingEntry {
    const channel = this.getFlatList().get(entry._id)
    if (!entry.programs || !channel) return entry
    const programs = entry.programs.filter(
      program => recorded.has(program._id) || isProgramEligibleForContinue({ program, channel }),
    )
    return { ...entry, programs }
  }

  protected override buildProgress(
    { props, position: reportedPosition }: WatchingChange,
    previous?: WatchingEntry,
  ): WatchingProgress {
    const programs = previous?.programs ?? []
    if (!props?.program) return { kind: 'programs', programs }
    const { i, n, d, r, l, m } = props.program
    const [s, e] = [Number(props.program.s), Number(props.program.e)]
    const { duration, position } = toStorableProgress({ duration: e - s, position: reportedPosition })
    // If the reported position is a unix time, it is converted to the seconds since the programme's start.
    const watched = { _id: i!, n, s, e, d, r, l, m, duration, position: position > s ? position - s : position }
    const storedProgram = programs.find(({ _id }) => _id === i)
    return {
      kind: 'programs',
      programs: [...programs.filter(({ _id }) => _id !== i), { ...storedProgram, ...watched }],
    }
  }
}

let lastGuideReload = Number.NEGATIVE_INFINITY

// Some channels have no guide, so a successful reload isn't repeated within an hour.
async function reloadGuideIfMissing(channel: ContentItem): Promise<void> {
  const { epgTv } = epgStore.getState()
  const isDue = elapsedTimeMs() - lastGuideReload >= GUIDE_RELOAD_INTERVAL_MS
  if (!isDue || epgTv.length === 0 || guideOfChannel(epgTv, channel._id)) return
  lastGuideReload = elapsedTimeMs()
  if (!(await reloadEpgChannels())) lastGuideReload = Number.NEGATIVE_INFINITY
}

const resetTo = (name: string, params?: { startType: string }) => Navigation.reset({ routes: [{ name, params }] })
