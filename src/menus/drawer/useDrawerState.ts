// Whether the drawer is open, and what closes it besides the focus and the mouse leaving.
import { type PointerEvent, useEffect } from 'react'
import { isTV } from '../../app/device/platform'
import { useDeviceStore } from '../../app/stores/deviceStore'
import { navigationStore, useNavigationStore } from '../../app/stores/navigationStore'
import { getCurrentTarget, getLastDirection } from '../../focus/focus'
import { useTVRemoteHandler } from '../../focus/moving/remote'

function setOpen(isMenuDrawerOpen: boolean): void {
  if (navigationStore.getState().isMenuDrawerOpen !== isMenuDrawerOpen) navigationStore.setState({ isMenuDrawerOpen })
}

export const closeDrawer = (): void => setOpen(false)

/** A finger brings the focus too, but never takes it away again: the drawer would stay open over the page. */
export function openDrawerForKeys(): void {
  if (isTV() || getLastDirection()) setOpen(true)
}

export const drawerHoverHandlers = {
  onPointerMove: ({ pointerType }: PointerEvent) => pointerType === 'mouse' && setOpen(true),
  onPointerLeave: closeDrawer,
}

export function useDrawerState(): boolean {
  const layoutEpoch = useDeviceStore(state => state.layoutEpoch)
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new layout begins with a closed drawer
  useEffect(() => closeDrawer, [layoutEpoch])
  // Whoever goes on with the keys has left the mouse where it was, and televisions hide it then.
  useTVRemoteHandler(() => {
    if (!getCurrentTarget()?.element.closest('.drawer')) closeDrawer()
  })
  return useNavigationStore(state => state.isMenuDrawerOpen)
}
