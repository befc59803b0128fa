import { Text, View, type ViewProps } from '../../focus/primitives'
import './Announced.css'

/** Reads out what comes into it. For that it has to stand in the page before. */
export const Announced = (props: Omit<ViewProps, 'className'>) => (
  <View {...props} role="status" className="announced" />
)

/** Tells what others see. */
export const OnlyHeard = ({ children }: { children: string }) => <Text className="only-heard">{children}</Text>
