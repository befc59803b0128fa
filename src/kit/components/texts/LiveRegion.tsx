import { Text, View, type ViewProps } from '../../focus/primitives'
import './LiveRegion.css'

/** Screen readers announce the content that is added to this region. The region itself must be in the page before. */
export const LiveRegion = (props: Omit<ViewProps, 'className'>) => (
  <View {...props} role="status" className="live-region" />
)

/** A text for screen readers only. */
export const VisuallyHidden = ({ children }: { children: string }) => (
  <Text className="visually-hidden">{children}</Text>
)
