// What a deployment says about profiles in its config.js.
import { pageGlobal } from '../../host/page'
import { asText, isPlainObject } from '../../schemas/values'

export function profileSettings() {
  const given = pageGlobal('profiles')
  const settings = isPlainObject(given) ? given : {}
  const text = (name: string) => asText(settings[name]) ?? ''
  return {
    defaultCode: text('defaultCode') || '6092',
    avatarHost: text('avatarHost'),
    legacyHost: text('legacyHost'),
    accessKeyId: text('accessKeyId'),
    secretAccessKey: text('secretAccessKey'),
    forbiddenMeansMissing: settings.forbiddenMeansMissing === true,
  }
}
