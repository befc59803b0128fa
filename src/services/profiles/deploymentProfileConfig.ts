import { config } from '../../base/app/deployment/config'
import { asText } from '../../base/schemas/values'

export function deploymentProfileConfig() {
  const settings = config('profiles')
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
