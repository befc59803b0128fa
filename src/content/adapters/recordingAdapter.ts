// A recording is a channel's record with the recorded programme. Catalogue and profile lists are the channels'.

import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import type { LinkTarget, WatchingChange } from '../../app/items/adapterTypes'
import { getContentAdapter } from '../../app/items/contentAdapters'
import { Navigation } from '../../app/routes/navigation'
import type { ContentItem } from '../../schemas/contentItem'
import type { EpgChannel, EpgProgram } from '../../schemas/epg'
import { fetchProgramDetails, withDetails } from '../guide/programDetails'
import { BaseContentAdapter } from './baseContentAdapter'

type Recording = ContentItem & { program?: EpgProgram }

export class RecordingAdapter extends BaseContentAdapter<'Recordings'> {
  readonly type = 'Recordings'
  readonly uiConfig = {
    ...this.baseUIConfig,
    // Only its look is that of the channels' player.
    reportingPageType: 'Recording Player',
    castoolaAdType: 'c',
  } as const

  // A recording is its viewer's own, its channel everybody's.
  override linkTarget(channelId: string): LinkTarget | undefined {
    return getContentAdapter('Channels').linkTarget(channelId)
  }

  // Always a page of its own: an open one of the same channel shows another programme.
  navigateToDetails(recording: Recording): void {
    this.choose(recording)
    Navigation.push(this.detailsRoute, { contentId: recording._id })
  }

  // Without a programme, the recording that was chosen last. There is nothing to see before its programme is over.
  play(recording: Recording): void {
    if (Number(recording.program?.e) > serviceTimeSeconds()) {
      this.navigateToDetails(recording)
      return
    }
    if (recording.program) this.choose(recording)
    this.navigateToPlayer()
  }

  private choose(recording: Recording): void {
    const program = recording.program ?? null
    this.setNavState({ channel: recording as unknown as EpgChannel, program, programIndex: 0 })
  }

  // The chosen recording, with what the file of the day on which it starts says of its programme.
  override async fetchDetails(id: string): Promise<Recording | undefined> {
    const { channel, program } = this.getNavState()
    if (!program?.s) return undefined
    const programs = await fetchProgramDetails(id, new Date(Number(program.s) * 1000), program)
    if (!programs) return undefined
    return { ...this.prepareItem({ ...channel, _id: id }), program: withDetails(program, programs) } as Recording
  }

  // Each recording has a position of its own: its programme's in the channel's entry, beside those of catch-up.
  override handleWatching(change: WatchingChange): void {
    getContentAdapter('Channels').handleWatching(change)
  }
}
