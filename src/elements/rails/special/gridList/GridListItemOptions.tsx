import { useIsFeatureEnabled } from '../../../../base/app/operator/features'
import { useAppStore } from '../../../../base/app/stores/appStore'
import type { RailDescriptor } from '../../../../base/schemas/descriptor/rail'
import { ItemActionsSheet } from '../../../../kit/modals/itemActions/ItemActionsSheet'
import { buildItemActions } from '../../../../kit/modals/itemActions/itemActions'
import { useItemActionsHost, useItemActionsModalStyling } from '../../../../kit/modals/itemActions/useItemActionsHost'
import type { ListedItem } from '../../../../services/content/catalogue/contentLists'
import { GateDialog } from '../../../commerce/usePressGates'
import { SaveToPlaylistModal } from '../../../playlists/dialogs'
import {
  getGatedItem,
  openDetails,
  optionsHeaderOf,
  playOrOpenDetails,
  requiresParentalCode,
  saveTargetOf,
} from './itemOptions'

type Props = { item: ListedItem; rail: RailDescriptor; onClose: () => void }

/** The options menu of a card, or the dialog that one of the options has opened. */
export function GridListItemOptions({ item, rail, onClose }: Props) {
  const { step, openFollowUp, onPressClose } = useItemActionsHost<'parental' | 'save'>(onClose)
  const styling = useItemActionsModalStyling()
  const language = useAppStore(state => state.selectedLanguage)
  const allowsPlaylists = useIsFeatureEnabled('playlists')
  const locked = getGatedItem(item)
  if (step === 'parental' && locked) {
    const onApproved = () => playOrOpenDetails(item, rail)
    return <GateDialog gate={{ kind: 'code', item: locked, goOn: onApproved }} close={onClose} />
  }
  const target = allowsPlaylists ? saveTargetOf(item) : undefined
  if (step === 'save' && target) return <SaveToPlaylistModal payload={target} onPressClose={onClose} />
  const actions = buildItemActions({
    testIDPrefix: 'grid_list_actions',
    play: { onPress: () => (requiresParentalCode(item) ? openFollowUp('parental') : playOrOpenDetails(item, rail)) },
    addToPlaylist: target && { onPress: () => openFollowUp('save') },
    info: { onPress: () => openDetails(item, rail) },
  })
  const header = optionsHeaderOf(item, language)
  return <ItemActionsSheet header={header} actions={actions} styling={styling} onPressClose={onPressClose} />
}
