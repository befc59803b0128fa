import { appStore } from '../../base/app/stores/appStore'

export function getMenuImageUrl(menu: string): string | undefined {
  const { menus, extramenus } = appStore.getState().application
  const entry = menus?.find(({ name }) => name === menu) ?? extramenus?.find(({ name }) => name === menu)
  return entry?.icon || entry?.logo || undefined
}

export const isSvgUrl = (url: string): boolean => /\.svg(\?.*)?$/i.test(url)

/** URLs that are escaped already stay as they are. */
export const encodeMenuImageUrl = (url: string): string => encodeURI(url).replace(/%25([0-9a-f]{2})/gi, '%$1')
