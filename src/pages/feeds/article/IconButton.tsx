import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { ButtonFrame, type ButtonFrameProps } from '../../../kit/components/buttons/ButtonFrame'
import { Icon } from '../../../kit/components/icons/Icon'
import { Text } from '../../../kit/components/texts/Text'
import { getGlobalStyles } from '../../../kit/styles/globalStyles'

type Props = Omit<ButtonFrameProps, 'style' | 'children'> & {
  icon: IconDefinition
  /** Id of the descriptor's button component that defines the style. */
  styleId: string | undefined
  size: number
  /** Background colour of a button that is switched on. */
  activeColor?: string
  /** With a text, the button is as wide as its content. */
  text?: string
}

export function IconButton({ icon, styleId, size, activeColor, text, ...button }: Props) {
  const { backgroundColor, ...box } = getGlobalStyles().getPressable(styleId)
  const { color = '#ffffff' } = getGlobalStyles().getPressableText(styleId)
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
