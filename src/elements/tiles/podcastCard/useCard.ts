import { useRef, useState } from 'react'
import { isTV, isVR, isWebBased } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useAppStore } from '../../../base/app/stores/appStore'
import { playerStore } from '../../../base/app/stores/playerStore'
import type { StyleRecord } from '../../../kit/focus/primitives'
import { type ThemeFocusStyle, useFocusStyles } from '../../../kit/styles/focusStyles'
import { pageColors } from '../../../kit/styles/pageColors'
import { podcastAdapter } from '../../../services/content/adapters/audio/podcastAdapter'
import { hasPodcastEpisodeScreen } from '../../../services/content/adapters/audio/podcastEpisodeScreen'
import { type TileLook, useTileLook } from '../look'
import type { TileItem, TileProps } from '../props'
import { cardMeasures } from './cardMeasures'
import { type InteractiveCardModel, useInteractiveCard } from './cardModel'

export type Card = InteractiveCardModel &
  Pick<TileProps, 'styling' | 'sizing'> & {
    look: TileLook
    frame: StyleRecord
    /** Space beside the card's contents, in addition to the card's padding. */
    inset: number
  }

/** `trailer` is missing without a trailer, `moreInfo` without a page for episodes. */
export type CardActions = { openShow(): void; play(): void; trailer?: () => void; moreInfo?: () => void }

const BORDER_KINDS = ['border', 'scale_with_border', 'background_with_border']

const ringWidth = ({ type, focus }: ThemeFocusStyle) => (BORDER_KINDS.includes(type) ? (focus.borderWidth ?? 0) : 0)

export function useCard({ item, styling, sizing }: TileProps): Card {
  const model = useInteractiveCard(item as TileItem)
  const look = useTileLook({ styling, sizing, elementType: 'Grids', buttonKey: 'button_2nd' })
  const buttonFocus = useFocusStyles({ elementType: 'Buttons' })
  const borderWidth = ringWidth(look.focusStyles)
  const frame = {
    ...pageColors(look.imageStyles.background),
    width: sizing.contentWidth,
    height: sizing.contentHeight,
    padding: Math.max(0, cardMeasures().pad - borderWidth),
    borderWidth,
    borderColor: 'transparent',
    borderRadius: s(4),
    backgroundColor: look.imageStyles.background,
  }
  const inset = isWebBased() || isTV() || isVR() ? ringWidth(buttonFocus) : 0
  return { ...model, styling, sizing, look, frame, inset }
}

export function useCardActions({ show, episode, styling }: Card, onPress: TileProps['onPress']) {
  const hasEpisodePage = useAppStore(state => hasPodcastEpisodeScreen(state.application.screens))
  const [isBusy, setBusy] = useState(false)
  const isPending = useRef(false)

  // Does nothing while an episode is already being opened.
  async function openLatestEpisode(target: 'player' | 'details'): Promise<void> {
    if (!episode || isPending.current) return
    isPending.current = true
    setBusy(true)
    await podcastAdapter.openEpisode(show._id, episode._id, target).catch(() => {})
    isPending.current = false
    setBusy(false)
  }

  function showTrailer(url: string): void {
    playerStore.getState().setTrailerScreenSource({ url, data: show, screenName: ScreenNames.Podcasts, styling })
    Navigation.navigate(ScreenNames.Trailer_Player)
  }

  const trailerUrl = episode?.trailerUrl
  const actions: CardActions = {
    openShow: () => onPress?.(show._id, show),
    play: () => void openLatestEpisode('player'),
    trailer: trailerUrl ? () => showTrailer(trailerUrl) : undefined,
    moreInfo: hasEpisodePage ? () => void openLatestEpisode('details') : undefined,
  }
  return { actions, isBusy }
}
