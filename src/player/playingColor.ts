import { useFocusStyles } from '../styles/focusStyles'
import { overPictures } from '../styles/pageColors'

/** In a player's lists, the title of what plays. */
export const usePlayingColor = (): string =>
  overPictures(useFocusStyles({ elementType: 'Buttons' }).focus.backgroundColor, 'small')
