// The adapter of recordings. A recording has the fields of its channel, and the recorded programme in `program`.

import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import type { LinkTarget, WatchingChange } from '../../../base/app/items/adapterTypes'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { Navigation } from '../../../base/app/routes/navigation'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { EpgChannel, EpgProgram } from '../../../base/schemas/epg'
import { fetchDetailedPrograms, withProgramDetails } from '../guide/programDetails'
import { BaseContentAdapter } from './baseContentAdapter'

type Recording = ContentItem & { program?: EpgProgram }

export class RecordingAdapter extends BaseContentAdapter<'Recordings'> {
  readonly type = 'Recordings'
  readonly uiConfig = {
    ...this.baseUIConfig,
    // Usage reports distinguish recordings from channels, although both use the same player screen.
    reportingPageType: 'Recording Player',
    castoolaAdType: 'c',
  } as const

  // Links open the channel of a recording.
  override linkTarget(channelId: string): LinkTarget | undefined {
    return getContentAdapter('Channels').linkTarget(channelId)
  }

  // Pushes a new page: an open page of the same channel may show another programme.
  navigateToDetails(recording: Recording): void {
    this.selectRecording(recording)
    Navigation.push(this.detailsRoute, { contentId: recording._id })
  }

  // Plays a recording, or opens its details while its programme hasn't ended yet. Without a programme, the last
  // selected recording plays.
  play(recording: Recording): void {
    if (Number(recording.program?.e) > serviceTimeSeconds()) {
      this.navigateToDetails(recording)
      return
    }
    if (recording.program) this.selectRecording(recording)
    this.navigateToPlayer()
  }

  private selectRecording(recording: Recording): void {
    const program = recording.program ?? null
    this.setNavState({ channel: recording as unknown as EpgChannel, program, programIndex: 0 })
  }

  override async fetchDetails(id: string): Promise<Recording | undefined> {
    const { channel, program } = this.getNavState()
    if (!program?.s) return undefined
    const programs = await fetchDetailedPrograms(id, new Date(Number(program.s) * 1000), program)
    if (!programs) return undefined
    return { ...this.prepareItem({ ...channel, _id: id }), program: withProgramDetails(program, programs) } as Recording
  }

  // The position in a recording is stored with its programme in the channel's entry.
  override handleWatching(change: WatchingChange): void {
    getContentAdapter('Channels').handleWatching(change)
  }
}
