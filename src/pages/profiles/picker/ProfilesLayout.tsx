import type { ProfilesLayoutProps } from './entries'
import { GridLayout } from './GridLayout'
import { HorizontalLayout } from './HorizontalLayout'
import { usePickerDesign } from './look'
import { VerticalLayout } from './VerticalLayout'

/** The layout that the operator has chosen, by default the grid. */
export function ProfilesLayout(props: ProfilesLayoutProps) {
  const align = usePickerDesign()?.align
  if (align === 'Horizontal') return <HorizontalLayout {...props} />
  return align === 'Vertical' ? <VerticalLayout {...props} /> : <GridLayout {...props} />
}
