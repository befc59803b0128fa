// What the presses of a details page do. Whatever plays passes the same gates.
import { checkAgeRating } from '../../app/items/ageRating'
import { getContentAdapter } from '../../app/items/contentAdapters'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames as S } from '../../app/routes/screenNames'
import { playerStore } from '../../app/stores/playerStore'
import { passGates } from '../../commerce/passGates'
import type { PressGates } from '../../commerce/usePressGates'
import { showToast } from '../../components/toasts/showToast'
import { podcastAdapter } from '../../content/adapters/audio/podcastAdapter'
import { findProgramIndex } from '../../content/guide/programDetails'
import { continueWatchingCourse, continueWatchingEpisode } from '../../content/playback/continueWatching'
import type { SaveTarget } from '../../playlists/service/playlistModel'
import type { ContentItem } from '../../schemas/contentItem'
import type { DetailsItem } from '../service/detailsItem'
import type { LoadedTitle } from '../service/loadTitle'
import type { PageEpisode } from '../service/pageEpisode'
import { deleteOrCancelRecording, deleteOrCancelReminder } from '../service/programEntries'
import { onPressShare } from '../service/shareItem'
import { applyTitleToNavState } from '../service/titleNavState'
import type { DetailsDispatch } from './detailsStore'
import { leaveDetails } from './leaveDetails'

/**
 * Derived from the returned object, so a handler that is added or renamed there changes this type
 * with it.
 */
export type DetailsActionHandlers = ReturnType<typeof detailsActions>

type Page = {
  /**
   * Serves as the type as well: the gates get it, and the content adapter is looked up by it.
   */
  screenName: string
  /** Until it has loaded, only the way back does anything. */
  title: LoadedTitle | undefined
  /** The title as the catalogue has it. */
  originalItem: ContentItem | undefined
  gates: PressGates
  dispatch: DetailsDispatch
}

/** `address`: of a trailer that isn't the title's own. */
type TrailerPress = { address?: string; styling: unknown; playInPage?: (address?: string) => void }

export const showProgramToast = (key: string, { program }: DetailsItem) =>
  showToast(key, 'success', { subtitle: program?.n, subtitleLiteral: true })

/**
 * The handlers close over the title given here. They have to be made again once it has loaded, or
 * `whenLoaded` would go on seeing undefined and drop the presses.
 */
export function detailsActions({ screenName, title, originalItem, gates, dispatch }: Page) {
  // A function, so that the adapter is looked up at the press and not when the handlers are made.
  const adapter = () => getContentAdapter(screenName)
  type Step = (data: DetailsItem) => void

  // A press before the title has loaded is dropped without a message.
  function whenLoaded(step: Step): void {
    if (title) step(title.data)
  }

  // The catalogue's item decides where there is one; the loaded data is only the fallback.
  const isOutside = (data: DetailsItem) => Boolean((originalItem ?? data).upsell)

  // Either the upsell is offered or the step runs, never both. Nothing happens before the title
  // has loaded.
  const whenSubscribed = (step: Step) => whenLoaded(data => (isOutside(data) ? gates.offerUpsell() : step(data)))

  // What the gates are told about each press. The callers add the `place`, and for a podcast also
  // the show.
  const gatedPress = (item: DetailsItem) => ({
    gates,
    item,
    type: screenName,
    isClosed: { upsell: () => isOutside(item) },
  })

  // The title goes into the navigation state only once the gates let the press through, and before
  // `play` runs. A press that is stopped leaves that state as it was. The cast holds because
  // `whenLoaded` calls back only when `title` is set.
  const playThroughGates = (play: Step) =>
    whenLoaded(data =>
      passGates({ ...gatedPress(data), place: 'videoPage' }, () => {
        applyTitleToNavState(screenName, title as LoadedTitle)
        play(data)
      }),
    )

  // The loaded data is only what the gates judge; the adapter gets the show, the episode and its
  // index. Unlike `playThroughGates`, this leaves the navigation state alone.
  const playPodcastEpisode = ({ show, episode, episodeIndex }: PageEpisode) =>
    whenLoaded(data =>
      passGates({ ...gatedPress(data), place: 'podcastEpisode', unlocked: show }, () =>
        podcastAdapter.playEpisodeFromCard(show, episode, episodeIndex),
      ),
    )

  // No item is passed, only positions: the episode's index as an argument and the season's among
  // the options.
  const playEpisode = (seasonIndex: number, episodeIndex: number) =>
    playThroughGates(() => adapter().playSubItem(undefined, episodeIndex, { seasonIndex }))

  // Without a `startType` it is a plain press on a lesson; 'continue' comes from `handleContinue`.
  const playLesson = (index: number, startType?: string) =>
    playThroughGates(() => adapter().playSubItem(undefined, index, { startType }))

  // Of a series or a course, the part that the page offers to go on with.
  function replay(data: DetailsItem): void {
    // If `continueWatchingEpisode` gives season index 1 and episode index 4, that episode starts
    // over, not the series from its first one.
    const startType = 'start'
    if (screenName === S.Seasons) {
      const { seasonIndex, episodeIndex } = continueWatchingEpisode(data)
      adapter().playSubItem(undefined, episodeIndex, { seasonIndex, startType })
    } else if (screenName === S.Course) {
      adapter().playSubItem(undefined, continueWatchingCourse(data).lessonIndex, { startType })
    } else adapter().play(data, { startType })
  }

  function playCatchup(data: DetailsItem, startType: string): void {
    const { program } = data
    // The index stays undefined unless both the guide's list and the programme are there. The
    // channel is what gets played, with the programme among the options; the data stands in when
    // the title has no channel.
    const programList = title?.guide?.programList
    const programIndex = programList && program && findProgramIndex(programList, program)
    adapter().playCatchup(title?.channel ?? data, { startType, program, programIndex, programList })
  }

  function removeRecording(data: DetailsItem): void {
    deleteOrCancelRecording(data.program)
    showProgramToast('recording_removed', data)
  }

  function removeReminder(data: DetailsItem): void {
    deleteOrCancelReminder(data.program)
    showProgramToast('reminder_removed', data)
  }

  return {
    // A podcast's episode has its own gates and its own player call. Otherwise the gates judge the
    // loaded data, while the adapter is given the title's channel if there is one.
    handlePlay: () =>
      title?.podcast
        ? playPodcastEpisode(title.podcast)
        : playThroughGates(data => adapter().play(title?.channel ?? data)),
    /** `index` is a course's lesson. */
    handleContinue: (index?: unknown) =>
      screenName === S.Course
        ? playLesson(typeof index === 'number' ? index : 0, 'continue')
        : playThroughGates(data => adapter().play(data, { startType: 'continue' })),
    handleReplay: () => playThroughGates(replay),
    handlePlaySeason: playEpisode,
    // The episode itself is ignored, as the two indexes are enough to find it.
    handlePlayEpisode: (_episode: unknown, seasonIndex: number, episodeIndex: number) =>
      playEpisode(seasonIndex, episodeIndex),
    handlePlayLesson: (index: number) => playLesson(index),
    handlePlayCourseLesson: (_lesson: unknown, index: number) => playLesson(index),
    handlePlayCatchupTV: (startType: string) => playThroughGates(data => playCatchup(data, startType)),
    /** A trailer is free to everybody but asks for the code. Without `playInPage` it opens in a player. */
    handleTrailer: ({ address, styling, playInPage }: TrailerPress) =>
      whenLoaded(data => {
        // Kept as a function so that it can run at once or be handed to the code prompt.
        // `playInPage` wins even without an address; an address alone opens the trailer player;
        // with neither, the adapter opens the title's own trailer.
        const goOn = () => {
          if (playInPage) playInPage(address)
          else if (address) {
            // The source is stored before navigating, so it is already there when the trailer
            // screen opens.
            playerStore.getState().setTrailerScreenSource({ url: address, data, screenName, styling })
            Navigation.navigate(S.Trailer_Player)
          } else {
            applyTitleToNavState(screenName, title as LoadedTitle)
            adapter().navigateToPlayer({ startType: 'trailer' })
          }
        }
        if (checkAgeRating({ item: data, fromDetails: true })) gates.askCode(goOn, data)
        else goOn()
      }),
    // The player has the gates of the recording's channel.
    handlePlayRecording: () => whenLoaded(data => getContentAdapter('Recordings').play(data)),
    // Differs from `handlePlayRecording` in checking the subscription first, so a title outside it
    // leads to the upsell.
    handlePlaySubscribedRecording: () => whenSubscribed(data => getContentAdapter('Recordings').play(data)),

    // `isSet` is the state before the press: true removes the recording right away, false only
    // opens the dialog. `handleRemind` works the same way.
    handleRecording: (isSet: boolean) =>
      whenSubscribed(data => (isSet ? removeRecording(data) : dispatch({ type: 'SHOW_RECORDING' }))),
    // Asks nothing about the subscription, so a recording can be removed even when its title lies
    // outside it. The page is left afterwards, unlike after `handleRecording`.
    handleRecordingDelete: () =>
      whenLoaded(data => {
        removeRecording(data)
        leaveDetails()
      }),
    handleRemind: (isSet: boolean) =>
      whenSubscribed(data => (isSet ? removeReminder(data) : dispatch({ type: 'SHOW_REMINDER' }))),

    // What lies outside the subscription wouldn't play even when paid for.
    handlePurchase: () => whenSubscribed(data => gates.offerPurchase(data, screenName)),
    // An episode of a podcast is found through its show.
    handleShare: () => whenLoaded(data => onPressShare({ ...data, _id: title?.podcast?.show._id ?? data._id })),
    handleAddToPlaylist: (target: SaveTarget) => dispatch({ type: 'SHOW_PLAYLISTS', target }),
    handleBack: leaveDetails,
  }
}
