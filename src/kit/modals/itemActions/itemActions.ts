// The actions in the menu of an item, in their sequence.
import { faHeart as faHeartOutline } from '@fortawesome/free-regular-svg-icons/faHeart'
import { faTrashCan } from '@fortawesome/free-regular-svg-icons/faTrashCan'
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { faCircleInfo } from '@fortawesome/free-solid-svg-icons/faCircleInfo'
import { faFilm } from '@fortawesome/free-solid-svg-icons/faFilm'
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { faPlus } from '@fortawesome/free-solid-svg-icons/faPlus'
import type { ModalStyle } from '../../styles/globalStyles'

export type ItemAction = {
  icon: IconDefinition
  labelKey: string
  /** Replaces the text of `labelKey`. */
  label?: string
  onPress: () => void
  /** The menu doesn't close itself after a press. */
  keepOpen?: boolean
  danger?: boolean
  testID?: string
}

export type ItemActionsHeader = {
  title: string
  subtitle?: string
  imageUri?: string
  /** A blurred image that fills the rest of the box around the sharp one. */
  imageBlurUri?: string
  imageShape?: 'widescreen' | 'poster' | 'square'
}

export type ItemActionsProps = {
  header: ItemActionsHeader
  actions: readonly ItemAction[]
  styling: ModalStyle
  /** Called when the menu should close. If an action was chosen, it has been executed before. */
  onPressClose: () => void
}

type PressAction = Pick<ItemAction, 'onPress'>
type LabelledAction = Pick<ItemAction, 'onPress' | 'label'>

/** Actions that aren't set are left out of the menu. */
export type ItemActionOptions = {
  testIDPrefix: string
  play?: PressAction
  addToPlaylist?: LabelledAction
  download?: Pick<ItemAction, 'icon' | 'labelKey' | 'onPress'>
  favorite?: { isFavorite: boolean; onToggle: () => void }
  info?: PressAction
  trailer?: PressAction
  remove?: LabelledAction
}

export function buildItemActions(options: ItemActionOptions): ItemAction[] {
  const { testIDPrefix, play, addToPlaylist, download, favorite, info, trailer, remove } = options
  const rows: Record<string, ItemAction | undefined> = {
    play: play && { ...play, icon: faPlay, labelKey: 'play' },
    add_to_playlist: addToPlaylist && { ...addToPlaylist, icon: faPlus, labelKey: 'add_to_playlist' },
    download: download && { ...download, keepOpen: true },
    favorite: favorite && {
      icon: favorite.isFavorite ? faHeart : faHeartOutline,
      labelKey: favorite.isFavorite ? 'remove_from_favorites' : 'add_to_favorites',
      onPress: favorite.onToggle,
      keepOpen: true,
    },
    info: info && { ...info, icon: faCircleInfo, labelKey: 'more_info' },
    trailer: trailer && { ...trailer, icon: faFilm, labelKey: 'trailer' },
    remove: remove && { ...remove, icon: faTrashCan, labelKey: 'remove_from_playlist', danger: true },
  }
  return Object.entries(rows).flatMap(([name, row]) => (row ? { ...row, testID: `${testIDPrefix}_${name}` } : []))
}
