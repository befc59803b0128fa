import { appStore } from '../../../base/app/stores/appStore'

/** Menus that were hidden as empty stay hidden. */
export function replaceDescriptor(received: object): void {
  const { application: before, originalMenus: menusBefore, setApplication } = appStore.getState()
  const shown = new Set(before.menus?.map(({ name }) => name))
  const hidden = new Set(menusBefore.map(({ name }) => name).filter(name => !shown.has(name)))

  setApplication(received)
  const { application: updated, originalMenus } = appStore.getState()
  const application = { ...updated, menus: updated.menus?.filter(({ name }) => !hidden.has(name)) }
  const isSame = JSON.stringify([application, originalMenus]) === JSON.stringify([before, menusBefore])
  appStore.setState(isSame ? { application: before, originalMenus: menusBefore } : { application })
}
