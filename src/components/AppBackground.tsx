/*
 * Paints one layer over the whole parent box: a picture, or a blend of two colours. The screen's
 * own background wins over the application's.
 */
import { reachableAddress } from '../app/items/offlineCopy'
import { useStickyPerfFlags } from '../app/performance/performanceFlags'
import { StyleSheet, View } from '../focus/primitives'
import { type BackgroundSpec, useAppBackground } from '../styles/branding'

/** Fills the screen behind its content. `override` is a background of the screen's own. */
export function AppBackground({ override }: { override?: BackgroundSpec }) {
  // Both hooks run before the early return for pictures, as React needs the same hooks in the same
  // order at each render.
  const { gradients } = useStickyPerfFlags()
  const ofApp = useAppBackground()
  const background = override ?? ofApp
  if (background.kind === 'image') {
    return <img src={reachableAddress(background.uri)} alt="" style={{ ...fill, objectFit: 'cover' }} />
  }
  const { color1, color2 } = background
  // Where gradients are flat, neither this direction nor `color1` is used.
  const direction = override ? 'to right' : 'to bottom'
  return (
    <View
      style={
        gradients === 'flat'
          ? { ...fill, backgroundColor: color2 }
          : { ...fill, backgroundImage: `linear-gradient(${direction}, ${color1}, ${color2})` }
      }
    />
  )
}

const fill = { ...StyleSheet.absoluteFill, width: '100%', height: '100%' } as const
