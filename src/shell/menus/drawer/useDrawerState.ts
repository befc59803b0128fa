// Opens and closes the drawer.
import { type PointerEvent, useEffect } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { navigationStore, useNavigationStore } from '../../../base/app/stores/navigationStore'
import { getCurrentTarget, getLastDirection } from '../../../kit/focus/focus'
import { useTVRemoteHandler } from '../../../kit/focus/moving/remote'

function setOpen(isMenuDrawerOpen: boolean): void {
  if (navigationStore.getState().isMenuDrawerOpen !== isMenuDrawerOpen) navigationStore.setState({ isMenuDrawerOpen })
}

export const closeDrawer = (): void => setOpen(false)

/** Doesn't open the drawer after a touch, because nothing would move the focus out of it again. */
export function openDrawerOnKeyFocus(): void {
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
  // Closes a drawer that the mouse has opened, when the viewer continues with the keys outside it.
  useTVRemoteHandler(() => {
    if (!getCurrentTarget()?.element.closest('.drawer')) closeDrawer()
  })
  return useNavigationStore(state => state.isMenuDrawerOpen)
}
