import { View } from '../../focus/primitives'

/** The place of the platform's own cast button, which a browser doesn't have. */
export const NativeCastButton = () => <View testID="index_android_view_container" style={{ display: 'none' }} />
