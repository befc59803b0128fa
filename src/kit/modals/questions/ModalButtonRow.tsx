/*
 * Renders a dialog's buttons in the given order and passes the action of the pressed one to
 * `onAction`, without closing anything itself.
 */
import { s } from '../../../base/app/layout/sizes'
import { ModalButton } from '../../components/buttons/ModalButton'
import { View } from '../../focus/primitives'
import type { ModalStyle } from '../../styles/globalStyles'
import { getModalButtonGap } from '../spacing'
import type { ModalAction, ModalButtonSpec } from './configs'

type Props = {
  buttons: readonly ModalButtonSpec[]
  styling: ModalStyle
  onAction: (action: ModalAction) => void
  testID: string
}

/**
 * `labelKey` serves as the React key and is part of the focus key and the test ID, so two buttons
 * of one dialog must not share it. An empty list would still render the row with its margin.
 */
export const ModalButtonRow = ({ buttons, styling, onAction, testID }: Props) => (
  <View testID={testID} style={{ flexDirection: 'row', flexWrap: 'wrap', gap: getModalButtonGap(), marginTop: s(10) }}>
    {buttons.map(({ labelKey, action, guarded }) => (
      <ModalButton
        key={labelKey}
        styling={styling}
        labelKey={labelKey}
        focusOptions={{ focusKey: `modal-${labelKey}`, guarded }}
        onPress={() => onAction(action)}
        testID={`${testID}_btn_${labelKey}`}
        style={buttonStyle}
      />
    ))}
  </View>
)

// Two buttons fit into a row, unless a label is too long for that.
const buttonStyle = { flexGrow: 1, flexBasis: '40%', minWidth: 'max-content' } as const
