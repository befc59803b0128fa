import { useFocusStyles } from '../../kit/styles/focusStyles'
import { legibleColorOverImages } from '../../kit/styles/pageColors'

/** The text colour of the item that is playing, in the lists of a player. */
export const usePlayingColor = (): string =>
  legibleColorOverImages(useFocusStyles({ elementType: 'Buttons' }).focus.backgroundColor, 'small')
