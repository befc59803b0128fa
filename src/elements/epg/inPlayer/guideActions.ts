// The functions with which the guides inside a player control that player.
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { EpgProgram } from '../../../base/schemas/epg'

/** A channel, with the list of channels that the guide shows. */
export type ChannelChoice = { channel: ContentItem; channels: ContentItem[]; categoryIndex: number }
export type ProgramChoice = ChannelChoice & { program: EpgProgram; programs: EpgProgram[] }

export type GuideActions = {
  onPressPlay(choice: ChannelChoice): void
  onPressPlayCatchupTV(choice: ProgramChoice, startType: string): void
  onPressPlayRecording(choice: ProgramChoice): void
}

/** The props of a programme's dialog. */
export type ProgramModalProps = GuideActions & { choice: ProgramChoice; closeModal: () => void }
