import { useEffect } from 'react'
import { useBackHandler } from '../app/backHandler'
import { s } from '../app/sizes'
import { useAppStore } from '../app/stores/appStore'
import { getTranslation } from '../app/texts'
import { PlainText } from '../components/PlainText'
import { useNetworkContext } from '../content/network'
import { View } from '../focus/primitives'
import { onKey } from '../host/keys'
import type { AppDescriptor } from '../schemas/descriptor'

type Props = {
  type: 'network_status_changed'
  styling?: NonNullable<NonNullable<AppDescriptor['components']>['modals']>[number]
  submitChoice: () => void
  setShowModal: (show: boolean) => void
  testID?: string
}

// A dialog over the screen. So far there is one kind, with one button that always has the focus.
export function Modal({ styling, submitChoice, setShowModal, testID }: Props) {
  const { connected } = useNetworkContext()
  const focusColors = useAppStore(state => state.application.theme?.focus?.buttons?.focus)

  useEffect(() => onKey(({ name, phase }) => name === 'select' && phase === 'down' && submitChoice()), [submitChoice])
  useBackHandler(() => {
    setShowModal(false)
    return true
  }, [setShowModal])

  const titleColor = styling?.title_color ?? '#ffffff'
  const panel = {
    alignItems: 'center',
    gap: s(12),
    width: s(320),
    padding: s(24),
    backgroundColor: styling?.background_color ?? '#1c1c1c',
    borderStyle: 'solid',
    borderWidth: Number(styling?.border_width ?? 0),
    borderColor: styling?.border_color ?? 'transparent',
    borderRadius: s(Number(styling?.border_radius ?? 8)),
  } as const
  const button = {
    marginTop: s(8),
    paddingVertical: s(7),
    paddingHorizontal: s(28),
    borderRadius: s(6),
    backgroundColor: focusColors?.backgroundColor ?? '#ffffff',
    cursor: 'pointer',
  }
  return (
    <View
      testID={testID}
      role="dialog"
      style={{ flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#000000b3' }}
    >
      <View style={panel}>
        <PlainText size="text-2xl" color={titleColor} bold>
          {getTranslation(connected ? 'network_connected' : 'network_connection_lost')}
        </PlainText>
        <PlainText size="text-base" color={styling?.subtext_color ?? titleColor}>
          {getTranslation('network_reload_needed')}
        </PlainText>
        <View
          role="button"
          dataSet={{ 'focus-key': 'modal-restart', focused: '' }}
          style={button}
          onClick={submitChoice}
        >
          <PlainText size="text-base" color={focusColors?.textColor ?? '#000000'} bold>
            {getTranslation('restart')}
          </PlainText>
        </View>
      </View>
    </View>
  )
}
