// Marks an overlay that has `DialogTexts` as a dialog for screen readers, labelled by them.
import { type ComponentProps, createContext, useContext, useId, useState } from 'react'
import { FadeIn } from '../components/FadeIn'
import { View, type ViewProps } from '../focus/primitives'

const SetTexts = createContext<((texts: HTMLElement | null) => void) | undefined>(undefined)

export function DialogLayer(props: ComponentProps<typeof FadeIn>) {
  const [texts, setTexts] = useState<HTMLElement | null>(null)
  return (
    <SetTexts value={setTexts}>
      <FadeIn {...props} {...(texts && { role: 'dialog', 'aria-modal': true, 'aria-labelledby': texts.id })} />
    </SetTexts>
  )
}

/** The title and text of a dialog. */
export const DialogTexts = ({ style = NO_BOX, ...props }: ViewProps) => (
  <View {...props} ref={useContext(SetTexts)} id={useId()} style={style} />
)

const NO_BOX = { display: 'contents' } as const
