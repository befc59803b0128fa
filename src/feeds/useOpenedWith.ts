import { useState } from 'react'
import { useRoute } from '../app/routes/page'

/** What the page was opened with. It keeps that, whatever plays meanwhile, until the viewer opens it for another one. */
export function useOpenedWith<Value>(read: () => Value): Value {
  const route = useRoute()
  const [opened, setOpened] = useState(() => ({ route, value: read() }))
  if (opened.route === route) return opened.value
  const next = { route, value: read() }
  setOpened(next)
  return next.value
}
