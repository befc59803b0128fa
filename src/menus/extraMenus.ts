import { appStore } from '../app/stores/appStore'

/** Whether the descriptor has extra menu buttons that a top bar can show. The search has a button of its own. */
export const hasRenderableExtraMenus = (): boolean =>
  (appStore.getState().application.extramenus ?? []).some(menu => !menu.hidden && menu.name !== 'Search')
