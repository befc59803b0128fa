// Logs invalid fields of each descriptor.

import { appStore } from '../base/app/stores/appStore'
import { type AppDescriptor, AppDescriptorSchema } from '../base/schemas/descriptor'
import { validateAndLog } from '../base/schemas/parse'

export function checkDescriptors(): void {
  const check = (descriptor: AppDescriptor) => validateAndLog(AppDescriptorSchema, descriptor, 'app descriptor')
  const { application } = appStore.getState()
  if (application._id) check(application)
  appStore.subscribe(({ application }, before) => {
    if (application !== before.application) check(application)
  })
}
