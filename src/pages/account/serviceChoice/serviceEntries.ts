import type { AppDescriptor } from '../../../base/schemas/descriptor'

export type ServiceEntry = { name?: string; appid?: string; image?: string }

/** The services that a descriptor lists, starting with its own. */
export function serviceEntries({ branding, settings }: AppDescriptor): ServiceEntry[] {
  const ownService = {
    name: branding?.nested_name || branding?.name,
    appid: branding?.appid,
    image: branding?.logos?.nested,
  }
  const others = (settings?.nested_apps ?? []).map(({ name, nested_name, appid, nested_image }) => ({
    name: nested_name || name,
    appid,
    image: nested_image,
  }))
  return [ownService, ...others]
}
