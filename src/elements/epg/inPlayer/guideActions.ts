// The functions with which the guides inside a player control that player, and the props of the dialog that shows a
// programme.
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { EpgProgram } from '../../../base/schemas/epg'

/** A channel, with the list of channels through which the viewer then zaps. */
export type ChannelChoice = { channel: ContentItem; channels: ContentItem[]; categoryIndex: number }
export type ProgramChoice = ChannelChoice & { program: EpgProgram; programs: EpgProgram[] }

export type GuideActions = {
  onPressPlay(choice: ChannelChoice): void
  onPressPlayCatchupTV(choice: ProgramChoice, startType: string): void
  onPressPlayRecording(choice: ProgramChoice): void
}

/** The dialog consists of rows of the details pages. They belong to a higher layer, so it comes from a registry. */
export type ProgramModalProps = GuideActions & { choice: ProgramChoice; closeModal: () => void }
