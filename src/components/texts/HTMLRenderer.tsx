import { useLayoutEffect, useRef } from 'react'
import { getFontSize } from '../../app/layout/fontSize'
import { useDeviceStore } from '../../app/stores/deviceStore'
import type { StyleRecord } from '../../focus/style'
import { fontOf } from '../../styles/textStyle'
import './HTMLRenderer.css'
import { contentOf } from './operatorText'
import { Text } from './Text'

/** A text with markup, as an operator has written it. */
export function HTMLRenderer({ html, contentWidth }: { html: string; contentWidth: number }) {
  const element = useRef<HTMLDivElement>(null)
  const family = useDeviceStore(state => state.fontFamily)
  useLayoutEffect(() => element.current?.replaceChildren(contentOf(html)), [html])
  return (
    <Text
      ref={element}
      testID="html_renderer_text"
      className="operator-text"
      style={[
        { width: contentWidth, color: '#ffffff', fontSize: getFontSize('text-base') },
        { '--bold-font': fontOf(family, 'bold').fontFamily } as StyleRecord,
      ]}
    />
  )
}
