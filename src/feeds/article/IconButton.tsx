import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { getFontSize } from '../../app/layout/fontSize'
import { s } from '../../app/layout/sizes'
import { ButtonFrame, type ButtonFrameProps } from '../../components/buttons/ButtonFrame'
import { Icon } from '../../components/icons/Icon'
import { Text } from '../../components/texts/Text'
import { getGlobalStyles } from '../../styles/globalStyles'

type Props = Omit<ButtonFrameProps, 'style' | 'children'> & {
  icon: IconDefinition
  /** The button component of the operator's that it looks like. */
  look: string | undefined
  size: number
  /** Its ground while it is switched on. */
  activeColor?: string
  /** With one it is as wide as that needs. */
  text?: string
}

export function IconButton({ icon, look, size, activeColor, text, ...button }: Props) {
  const { backgroundColor, ...box } = getGlobalStyles().getPressable(look)
  const { color = '#ffffff' } = getGlobalStyles().getPressableText(look)
  const fontSize = getFontSize('text-base')
  return (
    <ButtonFrame
      {...button}
      aria-pressed={activeColor ? true : undefined}
      style={{
        ...box,
        flexDirection: 'row',
        gap: s(8),
        width: text ? undefined : s(size),
        height: s(size),
        paddingHorizontal: text ? s(20) : 0,
        backgroundColor: activeColor ?? backgroundColor,
      }}
    >
      <Icon icon={icon} color={color} size={fontSize} />
      {text && <Text style={{ color, fontSize }}>{text}</Text>}
    </ButtonFrame>
  )
}
