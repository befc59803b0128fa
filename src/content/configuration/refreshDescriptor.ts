import { appStore } from '../../app/stores/appStore'

/**
 * Installs a newer copy of the descriptor under a running application. It may arrive after the catalogue has: menus that
 * were hidden for having nothing to show stay hidden. A copy that brings nothing new draws nothing anew.
 */
export function refreshDescriptor(received: object): void {
  const { application: before, originalMenus: offeredBefore, setApplication } = appStore.getState()
  const shown = new Set(before.menus?.map(({ name }) => name))
  const hidden = new Set(offeredBefore.map(({ name }) => name).filter(name => !shown.has(name)))

  setApplication(received)
  const { application: renewed, originalMenus } = appStore.getState()
  const application = { ...renewed, menus: renewed.menus?.filter(({ name }) => !hidden.has(name)) }
  const isSame = JSON.stringify([application, originalMenus]) === JSON.stringify([before, offeredBefore])
  appStore.setState(isSame ? { application: before, originalMenus: offeredBefore } : { application })
}
