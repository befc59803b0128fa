// Makes the descriptor's text colours legible in a player, which is dark.
import type { PlayerDescriptor } from '../../base/schemas/descriptor/player'
import { memoized } from '../../kit/styles/memoized'
import { legibleColorOverImages } from '../../kit/styles/pageColors'

/** A text without a colour keeps its component's default. */
const legible = (color: string | undefined) => color && legibleColorOverImages(color)

export const withVideoTextColors = memoized((element: PlayerDescriptor): PlayerDescriptor => {
  const { title_color, subtext_color } = element.texts ?? {}
  const colors = { title_color: legible(title_color), subtext_color: legible(subtext_color) }
  return { ...element, texts: { ...element.texts, ...colors } }
})
