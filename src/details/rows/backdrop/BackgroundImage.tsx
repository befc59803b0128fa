/*
 * Puts the shared backdrop on a black ground that fills its parent, with an optional dark foot
 * over it.
 */
import { StyleSheet, View } from '../../../focus/primitives'
import type { ContentItem } from '../../../schemas/contentItem'
import type { Subject } from '../rowProps'
import { BackgroundImageNew } from './BackgroundImageNew'

type Props = Subject & { channel?: ContentItem; image?: string; useGradient?: boolean }

/**
 * Black up to a tenth of the height, then clear from a fifth upwards: at 1000 pixels, the lowest
 * 100 are solid.
 */
const FOOT = { backgroundImage: 'linear-gradient(to top, rgba(0, 0, 0, 1) 10%, rgba(0, 0, 0, 0) 20%)' }

/** The backdrop on black, for a programme's dialog. */
export const BackgroundImage = ({ useGradient, ...backdrop }: Props) => (
  <View style={[StyleSheet.absoluteFill, { backgroundColor: '#000000' }]}>
    <BackgroundImageNew {...backdrop} />
    {useGradient && <View style={[StyleSheet.absoluteFill, FOOT]} />}
  </View>
)
