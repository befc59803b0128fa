// The actions of a details page's buttons, with the gates that they pass.
import { checkAgeRating } from '../../../base/app/items/ageRating'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames as S } from '../../../base/app/routes/screenNames'
import { playerStore } from '../../../base/app/stores/playerStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { passGates } from '../../../elements/commerce/passGates'
import type { PressGates } from '../../../elements/commerce/usePressGates'
import { showToast } from '../../../kit/components/toasts/showToast'
import { podcastAdapter } from '../../../services/content/adapters/audio/podcastAdapter'
import { findProgramIndex } from '../../../services/content/guide/programDetails'
import { continueWatchingCourse, continueWatchingEpisode } from '../../../services/content/playback/continueWatching'
import type { DetailsItem } from '../../../services/details/detailsItem'
import { leaveDetails } from '../../../services/details/leaveDetails'
import type { LoadedTitle } from '../../../services/details/loadTitle'
import type { PageEpisode } from '../../../services/details/pageEpisode'
import { deleteOrCancelRecording, deleteOrCancelReminder } from '../../../services/details/programEntries'
import { onPressShare } from '../../../services/details/shareItem'
import { applyTitleToNavState } from '../../../services/details/titleNavState'
import type { SaveTarget } from '../../../services/playlists/model'
import type { DetailsDispatch } from './reducer'

export type DetailsActionHandlers = ReturnType<typeof detailsActions>

type Page = {
  screenName: string
  /** Missing while the title is loading. */
  title: LoadedTitle | undefined
  /** The catalogue's entry of the title, which knows whether the subscription includes it. */
  originalItem: ContentItem | undefined
  gates: PressGates
  dispatch: DetailsDispatch
}

/** Without `address`, the title's own trailer plays. */
type TrailerPress = { address?: string; styling: unknown; playInPage?: (address?: string) => void }

export const showProgramToast = (key: string, { program }: DetailsItem) =>
  showToast(key, 'success', { subtitle: program?.n, subtitleLiteral: true })

export function detailsActions({ screenName, title, originalItem, gates, dispatch }: Page) {
  const adapter = () => getContentAdapter(screenName)
  type TitleAction = (data: DetailsItem) => void

  function whenLoaded(action: TitleAction): void {
    if (title) action(title.data)
  }

  const isOutsideSubscription = (data: DetailsItem) => Boolean((originalItem ?? data).upsell)

  const whenSubscribed = (action: TitleAction) =>
    whenLoaded(data => (isOutsideSubscription(data) ? gates.offerUpsell() : action(data)))

  const gatedPress = (item: DetailsItem) => ({
    gates,
    item,
    type: screenName,
    isClosed: { upsell: () => isOutsideSubscription(item) },
  })

  const playThroughGates = (play: TitleAction) =>
    whenLoaded(data =>
      passGates({ ...gatedPress(data), sequence: 'videoPage' }, () => {
        applyTitleToNavState(screenName, title as LoadedTitle)
        play(data)
      }),
    )

  const playPodcastEpisode = ({ show, episode, episodeIndex }: PageEpisode) =>
    whenLoaded(data =>
      passGates({ ...gatedPress(data), sequence: 'podcastEpisode', unlockedItem: show }, () =>
        podcastAdapter.playEpisodeFromCard(show, episode, episodeIndex),
      ),
    )

  const playEpisode = (seasonIndex: number, episodeIndex: number) =>
    playThroughGates(() => adapter().playSubItem(undefined, episodeIndex, { seasonIndex }))

  const playLesson = (index: number, startType?: string) =>
    playThroughGates(() => adapter().playSubItem(undefined, index, { startType }))

  // For a series or a course, starts the episode or lesson of the play button from its beginning.
  function replay(data: DetailsItem): void {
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
    handlePlay: () =>
      title?.podcast
        ? playPodcastEpisode(title.podcast)
        : playThroughGates(data => adapter().play(title?.channel ?? data)),
    /** For a course, `index` is the lesson to continue with. */
    handleContinue: (index?: unknown) =>
      screenName === S.Course
        ? playLesson(typeof index === 'number' ? index : 0, 'continue')
        : playThroughGates(data => adapter().play(data, { startType: 'continue' })),
    handleReplay: () => playThroughGates(replay),
    handlePlaySeason: playEpisode,
    handlePlayEpisode: (_episode: unknown, seasonIndex: number, episodeIndex: number) =>
      playEpisode(seasonIndex, episodeIndex),
    handlePlayLesson: (index: number) => playLesson(index),
    handlePlayCourseLesson: (_lesson: unknown, index: number) => playLesson(index),
    handlePlayCatchupTV: (startType: string) => playThroughGates(data => playCatchup(data, startType)),
    /** A trailer needs no subscription or payment, but may need the parental code. */
    handleTrailer: ({ address, styling, playInPage }: TrailerPress) =>
      whenLoaded(data => {
        const playTrailer = () => {
          if (playInPage) playInPage(address)
          else if (address) {
            playerStore.getState().setTrailerScreenSource({ url: address, data, screenName, styling })
            Navigation.navigate(S.Trailer_Player)
          } else {
            applyTitleToNavState(screenName, title as LoadedTitle)
            adapter().navigateToPlayer({ startType: 'trailer' })
          }
        }
        if (checkAgeRating({ item: data, fromDetails: true })) gates.askCode(playTrailer, data)
        else playTrailer()
      }),
    // `handlePlayRecording` checks no gates: the player checks those of the recording's channel.
    handlePlayRecording: () => whenLoaded(data => getContentAdapter('Recordings').play(data)),
    handlePlaySubscribedRecording: () => whenSubscribed(data => getContentAdapter('Recordings').play(data)),

    handleRecording: (isSet: boolean) =>
      whenSubscribed(data => (isSet ? removeRecording(data) : dispatch({ type: 'SHOW_RECORDING' }))),
    handleRecordingDelete: () =>
      whenLoaded(data => {
        removeRecording(data)
        leaveDetails()
      }),
    handleRemind: (isSet: boolean) =>
      whenSubscribed(data => (isSet ? removeReminder(data) : dispatch({ type: 'SHOW_REMINDER' }))),

    // A title outside the subscription isn't sold, because it couldn't be played even after a purchase.
    handlePurchase: () => whenSubscribed(data => gates.offerPurchase(data, screenName)),
    // The link of a podcast episode opens the page of its show.
    handleShare: () => whenLoaded(data => onPressShare({ ...data, _id: title?.podcast?.show._id ?? data._id })),
    handleAddToPlaylist: (target: SaveTarget) => dispatch({ type: 'SHOW_PLAYLISTS', target }),
    handleBack: leaveDetails,
  }
}
