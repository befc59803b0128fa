import { useFocusStyles } from '../styles/focusStyles'
import { legibleOverPictures } from '../styles/pageColors'

/** In a player's lists, the title of what plays. */
export const usePlayingColor = (): string =>
  legibleOverPictures(useFocusStyles({ elementType: 'Buttons' }).focus.backgroundColor, 'small')
