import { useState } from 'react'
import { getClientColors } from '../../../base/app/operator/clientColors'
import { StyleSheet, View } from '../../../kit/focus/primitives'

/** A gradient over a poster: clear at the top, opaque at the bottom. */
export function DetailsBroadFade() {
  const [backgroundImage] = useState(() => {
    const solid = `#${getClientColors().details?.replace('#', '').slice(0, 6) || '000000'}`
    return [
      `linear-gradient(${solid}00, ${solid}80 60%, ${solid} 95%)`,
      `linear-gradient(${solid}00, ${solid}CC 45%, ${solid} 75%)`,
    ].join()
  })
  return <View pointerEvents="none" style={[StyleSheet.absoluteFill, { backgroundImage }]} />
}
