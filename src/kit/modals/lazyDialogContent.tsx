// Loads the code of a dialog's content separately. The dialog itself opens at once.
import { type ComponentType, useEffect, useEffectEvent, useState } from 'react'
import { s } from '../../base/app/layout/sizes'
import { getLoadErrorKey } from '../../base/app/requests/serviceResponse'
import { useAwaitWhileOpen } from '../../base/app/routes/useAwaitWhileOpen'
import { showToast } from '../components/toasts/showToast'
import { FocusPressable } from '../focus/FocusPressable'
import { ActivityIndicator } from '../focus/primitives'

/** If the code for an open dialog can't be loaded, an error toast is shown and the dialog is closed. */
export function lazyDialogContent<Props extends { onClose: () => void }>(load: () => Promise<ComponentType<Props>>) {
  let loaded: ComponentType<Props> | undefined
  const fetchCode = async () => {
    loaded = await load()
    return loaded
  }

  // biome-ignore lint/correctness/noComponentHookFactories: called once for each dialog, not during a render
  function LazyContent(props: Props) {
    const [Content, setContent] = useState(() => loaded)
    const whileOpen = useAwaitWhileOpen()
    const fail = useEffectEvent((error: unknown) => {
      showToast(getLoadErrorKey(error), 'error')
      props.onClose()
    })
    useEffect(() => {
      whileOpen(fetchCode()).then(
        component => setContent(() => component),
        error => fail(error),
      )
    }, [whileOpen])

    if (Content) return <Content {...props} />
    return (
      <FocusPressable focusOptions={{ hasPreferredFocus: true, isPlaceholder: true }} style={{ padding: s(60) }}>
        <ActivityIndicator />
      </FocusPressable>
    )
  }

  return Object.assign(LazyContent, { preload: () => void fetchCode().catch(() => {}) })
}
