/*
 * Shows a programme's name, its airtime and, if there is one, its description, cut off after two
 * lines for the name and three for the description.
 */
import { s } from '../../../base/app/layout/sizes'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { View } from '../../focus/primitives'
import type { ModalStyle } from '../../styles/globalStyles'
import { ModalText } from '../ModalText'
import { airtime, type ModalProgram } from './airtime'

export function ModalProgramHeader({ program, styling }: { program: ModalProgram; styling: ModalStyle }) {
  // Read through the store's hook, so an open dialog shows the airtime anew when the clock setting
  // changes.
  const clock = useDeviceStore(state => state.clockSetting)
  return (
    <View style={{ gap: s(5) }}>
      <ModalText styling={styling} size="text-xl" numberOfLines={2}>
        {program.n}
      </ModalText>
      <ModalText styling={styling} size="text-base">
        {airtime(program, clock)}
      </ModalText>
      {program.d && (
        <ModalText styling={styling} size="text-base" numberOfLines={3} style={{ marginTop: s(5) }}>
          {program.d}
        </ModalText>
      )}
    </View>
  )
}
