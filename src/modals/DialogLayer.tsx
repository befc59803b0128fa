// Whatever covers a page is a dialog for whoever hears it. It is read out by its `DialogTexts` as the focus comes in, and
// never later: so it is no dialog yet while their code is still being fetched.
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

/** Title and text of a dialog, without its controls. Unless it has a style, it draws no box of its own. */
export const DialogTexts = ({ style = NO_BOX, ...props }: ViewProps) => (
  <View {...props} ref={useContext(SetTexts)} id={useId()} style={style} />
)

const NO_BOX = { display: 'contents' } as const
