import { useState } from 'react'
import { profileStorageFault } from '../../../base/app/deployment/configFaults'
import { s } from '../../../base/app/layout/sizes'
import { deviceFormFactors, navigatorKeyFor, navigatorTypesFor } from '../../../base/app/routes/navigatorTypes'
import { useAwaitWhileOpen } from '../../../base/app/routes/useAwaitWhileOpen'
import { appStore } from '../../../base/app/stores/appStore'
import { useNavigationStore } from '../../../base/app/stores/navigationStore'
import { getTranslation } from '../../../base/app/texts/texts'
import { ModalButton } from '../../../kit/components/buttons/ModalButton'
import { View } from '../../../kit/focus/primitives'
import { DialogFrame } from '../../../kit/modals/DialogFrame'
import { DialogRows, DialogStep } from '../../../kit/modals/dialogComponents'
import { useItemActionsModalStyling } from '../../../kit/modals/itemActions/useItemActionsHost'
import { getModalButtonGap } from '../../../kit/modals/spacing'
import { bugService } from '../../../services/diagnostics/reportServices'
import { ChoiceRow } from './ChoiceRow'
import * as edits from './descriptorEdits'
import { resetDefaults, saveChanges } from './saveChanges'

const LOOKS = ['Normal', 'Sleek'] as const
const YES_OR_NO = ['no', 'yes'] as const

/** Lets a tester try other layouts. */
export function DebugWindow({ onPair, onClose }: { onPair: () => void; onClose: () => void }) {
  const [device] = useState(deviceFormFactors)
  const [saved] = useState(() => appStore.getState().application)
  const [descriptor, setDescriptor] = useState(saved)
  const currentType = useNavigationStore(state => state.navigatorType)
  const styling = useItemActionsModalStyling()

  const navigatorKey = navigatorKeyFor(device)
  const types = navigatorTypesFor(device)
  const editedType = navigatorKey && descriptor.navigators?.[navigatorKey]?.type
  const selectedType = types.find(type => type === editedType) ?? types.find(type => type === currentType)
  const button = { styling, style: { flexGrow: 1, flexBasis: '40%', minWidth: 'max-content' } } as const
  const whileOpen = useAwaitWhileOpen()
  const closeAfter = (work: Promise<void>) => void whileOpen(work).then(onClose)

  return (
    <DialogFrame testID="debug_window" width={560} onClose={onClose}>
      <DialogStep titleKey="debug_window" subtitle={profileStorageFault(saved)}>
        <DialogRows>
          <View style={{ gap: s(12), padding: s(4) }}>
            {navigatorKey && (
              <ChoiceRow
                labelKey="debug_navigator"
                hasPreferredFocus
                choices={types}
                chosen={selectedType}
                onChoose={type => setDescriptor(edits.updateNavigatorType(descriptor, navigatorKey, type))}
              />
            )}
            <ChoiceRow
              labelKey="debug_hero"
              choices={['Single']}
              chosen={edits.heroTypeOf(descriptor)}
              onChoose={() => setDescriptor(edits.updateHeroType(descriptor))}
            />
            <ChoiceRow
              labelKey="debug_details"
              choices={LOOKS}
              chosen={edits.detailsTypeOf(descriptor)}
              onChoose={look => setDescriptor(edits.updateDetailsType(descriptor, look))}
            />
            <ChoiceRow
              labelKey="debug_player"
              choices={LOOKS}
              chosen={edits.playerTypeOf(descriptor)}
              onChoose={look => setDescriptor(edits.updatePlayerType(descriptor, look))}
            />
            <ChoiceRow
              labelKey="debug_link"
              choices={YES_OR_NO}
              chosen={edits.hasRailsLinkedToHero(descriptor) ? 'yes' : 'no'}
              nameOf={getTranslation}
              onChoose={answer => setDescriptor(edits.updateLinkToHero(descriptor, answer === 'yes'))}
            />
          </View>
        </DialogRows>
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: getModalButtonGap(), marginTop: s(16) }}>
          <ModalButton
            {...button}
            labelKey="save"
            disabled={descriptor === saved}
            focusOptions={{ focusKey: 'debug-save' }}
            onPress={() => closeAfter(saveChanges(descriptor, editedType === undefined ? undefined : selectedType))}
          />
          <ModalButton {...button} labelKey="cancel" focusOptions={{ focusKey: 'debug-cancel' }} onPress={onClose} />
          <ModalButton
            {...button}
            labelKey="debug_reset"
            focusOptions={{ focusKey: 'debug-reset' }}
            onPress={() => closeAfter(resetDefaults())}
          />
          {bugService() && (
            <ModalButton {...button} labelKey="debug_pair" focusOptions={{ focusKey: 'debug-pair' }} onPress={onPair} />
          )}
        </View>
      </DialogStep>
    </DialogFrame>
  )
}
