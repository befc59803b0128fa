// Turns texts white that the descriptor colours for a light page: a player is dark, whatever the theme.
import type { PlayerDescriptor } from '../schemas/descriptor/player'
import { memoized } from '../styles/memoized'
import { legibleOverPictures } from '../styles/pageColors'

/** What has no colour there keeps that of its place. */
const turned = (color: string | undefined) => color && legibleOverPictures(color)

export const withVideoTextColors = memoized((element: PlayerDescriptor): PlayerDescriptor => {
  const { title_color, subtext_color } = element.texts ?? {}
  const colors = { title_color: turned(title_color), subtext_color: turned(subtext_color) }
  return { ...element, texts: { ...element.texts, ...colors } }
})
