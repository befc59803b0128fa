import { getGlobals } from '../../app/globals'
import type { AppDescriptor } from '../../schemas/descriptor'

export type ServiceEntry = { name?: string; appid?: string; image?: string; packageid?: string }

/** The services of a deployment: its own first. */
export function serviceEntries({ branding, settings }: AppDescriptor): ServiceEntry[] {
  const own = {
    name: branding?.nested_name || branding?.name,
    appid: branding?.appid,
    image: branding?.logos?.nested,
    packageid: getGlobals().AppPackageID,
  }
  const others = (settings?.nested_apps ?? []).map(({ name, nested_name, appid, nested_image, packageid }) => ({
    name: nested_name || name,
    appid,
    image: nested_image,
    packageid,
  }))
  return [own, ...others]
}
