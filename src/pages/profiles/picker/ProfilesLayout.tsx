import type { ProfilesLayoutProps } from './entries'
import { GridLayout } from './GridLayout'
import { HorizontalLayout } from './HorizontalLayout'
import { usePickerDesign } from './look'
import { VerticalLayout } from './VerticalLayout'

/**
 * The layout that the operator has chosen. For an unknown value, the grid is shown: without a picker, nobody could use
 * the application.
 */
export function ProfilesLayout(props: ProfilesLayoutProps) {
  const align = usePickerDesign()?.align
  if (align === 'Horizontal') return <HorizontalLayout {...props} />
  return align === 'Vertical' ? <VerticalLayout {...props} /> : <GridLayout {...props} />
}
