// What the guides inside a player ask of that player, and of the dialog that shows a programme.
import type { ContentItem } from '../../schemas/contentItem'
import type { EpgProgram } from '../../schemas/epg'

/** A channel, among those that the viewer will zap through from it. */
export type ChannelChoice = { channel: ContentItem; channels: ContentItem[]; categoryIndex: number }
export type ProgramChoice = ChannelChoice & { program: EpgProgram; programs: EpgProgram[] }

export type GuideActions = {
  onPressPlay(choice: ChannelChoice): void
  onPressPlayCatchupTV(choice: ProgramChoice, startType: string): void
  onPressPlayRecording(choice: ProgramChoice): void
}

/** The dialog is made of the rows of the details pages, which stand on a higher floor: it comes from a registry. */
export type ProgramModalProps = GuideActions & { choice: ProgramChoice; closeModal: () => void }
