import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useBackHandler } from '../../../base/app/routes/backHandler'
import { getTranslation } from '../../../base/app/texts/texts'
import { ButtonFrame, type ButtonFrameProps } from '../../../kit/components/buttons/ButtonFrame'
import { Icon } from '../../../kit/components/icons/Icon'
import { Overlay } from '../../../kit/focus/Overlay'
import { StyleSheet, View, type ViewProps } from '../../../kit/focus/primitives'

type FrameProps = ViewProps & { 'aria-label': string; onClose: () => void }

export function PanelFrame({ onClose, style, ...view }: FrameProps) {
  useBackHandler(() => {
    onClose()
    return true
  }, [onClose])
  return (
    <Overlay hostName="player-portal-host" onError={onClose}>
      <View {...view} role="dialog" style={[StyleSheet.absoluteFill, style]} />
    </Overlay>
  )
}

type RoundProps = Omit<ButtonFrameProps, 'children'> & { icon?: IconDefinition; iconColor?: string; text?: string }

export function PanelButton(props: RoundProps) {
  const { icon = faArrowLeft, iconColor = '#ffffff', text = 'back', style, ...button } = props
  const round = { width: s(40), height: s(40), borderRadius: s(20), backgroundColor: 'rgba(255, 255, 255, 0.1)' }
  return (
    <ButtonFrame {...button} accessibilityLabel={getTranslation(text)} style={[round, style]}>
      <Icon icon={icon} color={iconColor} size={getFontSize('text-lg')} />
    </ButtonFrame>
  )
}
