import { View } from '../../focus/primitives'

/** A hidden placeholder for a native cast button. */
export const NativeCastButton = () => <View testID="index_android_view_container" style={{ display: 'none' }} />
