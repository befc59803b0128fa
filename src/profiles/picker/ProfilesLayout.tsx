import { GridLayout } from './GridLayout'
import { HorizontalLayout } from './HorizontalLayout'
import type { ProfilesLayoutProps } from './pickerEntries'
import { usePickerDesign } from './pickerLook'
import { VerticalLayout } from './VerticalLayout'

/** The layout that the operator chose. One that nobody knows is the grid: without a picker nobody gets in. */
export function ProfilesLayout(props: ProfilesLayoutProps) {
  const align = usePickerDesign()?.align
  if (align === 'Horizontal') return <HorizontalLayout {...props} />
  return align === 'Vertical' ? <VerticalLayout {...props} /> : <GridLayout {...props} />
}
