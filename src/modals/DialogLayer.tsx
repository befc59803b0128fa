// Whatever covers a page is a dialog for whoever hears it: it is read out by its `DialogTexts` when the focus comes in.
import { type ComponentProps, createContext, useContext, useId } from 'react'
import { FadeIn } from '../components/FadeIn'
import { View, type ViewProps } from '../focus/primitives'

const TextsId = createContext<string | undefined>(undefined)

export function DialogLayer(props: ComponentProps<typeof FadeIn>) {
  const id = useId()
  return (
    <TextsId value={id}>
      <FadeIn {...props} role="dialog" aria-modal aria-labelledby={id} />
    </TextsId>
  )
}

/** Title and text of a dialog, without its controls. Unless it has a style, it draws no box of its own. */
export const DialogTexts = ({ style = NO_BOX, ...props }: ViewProps) => (
  <View {...props} id={useContext(TextsId)} style={style} />
)

const NO_BOX = { display: 'contents' } as const
