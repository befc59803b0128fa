import { View } from '../../focus/primitives'

/** A hidden placeholder for the cast button of the platform, which browsers don't have. */
export const NativeCastButton = () => <View testID="index_android_view_container" style={{ display: 'none' }} />
