// Chooses the buttons of a details page, and the one that gets the focus first.
import { ScreenNames as S } from '../../../base/app/routes/screenNames'
import type { DetailsItem } from '../../../services/details/detailsItem'
import { VIDEO_PAGES } from '../rows/rowProps'
import type { ButtonInputs, DetailsButtonEntry, DetailsButtons } from './entry'
import { getPodcastEpisodeButtons, type PodcastShow } from './podcastEpisodeButtons'
import { getProgramButtons, getRecordingButtons, type ProgramStatus } from './programButtons'
import { getCourseButtons, getMovieButtons, getSeasonsButtons, getShortButtons } from './titleButtons'
import type { DetailsProgressState } from './useDetailsProgress'

export type ButtonSubject = {
  /** The route that normally shows the item's details, such as "Movie". */
  type: string
  item: DetailsItem
  channel?: DetailsItem
  progress: DetailsProgressState
}

/** Reminder and recording state of a programme, and the show of a podcast episode. */
type Facts = ProgramStatus & { show?: PodcastShow }

const NONE: DetailsButtons = { primary: [], secondary: [] }

function buttonsOf({ type, item, channel, progress }: ButtonSubject, facts: Facts, inputs: ButtonInputs) {
  switch (type) {
    case S.Short:
      return getShortButtons(item, progress, inputs)
    case S.Course:
      return getCourseButtons(item, progress, inputs)
    case S.Seasons:
      return getSeasonsButtons(item, progress, inputs)
    case S.Program:
      return channel ? getProgramButtons(item.program, channel, progress, facts, inputs) : NONE
    case S.Recording:
      return getRecordingButtons(item.program, inputs.handlers, facts)
    case S.Podcast_Episode:
      return facts.show ? getPodcastEpisodeButtons(item, facts.show, inputs) : NONE
    default:
      return VIDEO_PAGES.has(type) ? getMovieButtons(item, progress, inputs) : NONE
  }
}

/** A guarded button removes something, so it doesn't get the focus first. */
export function detailsButtons(subject: ButtonSubject, facts: Facts, inputs: ButtonInputs): DetailsButtons {
  const { primary, secondary } = buttonsOf(subject, facts, inputs)
  const first =
    primary.find(({ onPress, disabled, guarded }) => onPress && !disabled && !guarded) ??
    secondary.find(({ key }) => key === 'back')
  const mark = (entry: DetailsButtonEntry) => (entry === first ? { ...entry, hasPreferredFocus: true } : entry)
  return { primary: primary.map(mark), secondary: secondary.map(mark) }
}
