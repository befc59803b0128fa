import type { ComponentProps } from 'react'
import { DetailsButton } from '../src/kit/components/buttons/DetailsButton'

type Props = Pick<ComponentProps<typeof DetailsButton>, 'onPress' | 'onLongPress' | 'style'> & {
  name: string
  focusKey: string
}

/** A plain button for the pages of the workbench. */
export const Button = ({ name, focusKey, style, ...press }: Props) => (
  <DetailsButton
    {...press}
    styling={styling}
    literalText={name}
    focusOptions={{ focusKey }}
    style={[{ marginRight: 0 }, style]}
  />
)

const styling = { components: { button: { _id: 'primary' } } }
