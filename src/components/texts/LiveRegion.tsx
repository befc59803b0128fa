import { Text, View, type ViewProps } from '../../focus/primitives'
import './LiveRegion.css'

/** Reads out what comes into it. For that it has to stand in the page before. */
export const LiveRegion = (props: Omit<ViewProps, 'className'>) => (
  <View {...props} role="status" className="announced" />
)

/** Tells what others see. */
export const VisuallyHidden = ({ children }: { children: string }) => <Text className="only-heard">{children}</Text>
