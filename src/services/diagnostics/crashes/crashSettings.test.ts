import { expect, test } from 'vitest'
import { buildCrashReportingConfig } from './crashSettings'

const build = { version: '1.2', uid: ' 7 ', clientId: '', isStaging: false, isDev: false }

test.each([
  ['web', {}, { appVersion: '1.2-7', appType: undefined, releaseStage: 'production' }],
  ['web', { uid: '  ' }, { appVersion: '1.2' }],
  ['androidtv', { clientId: 'com.example' }, { appVersion: '1.2', appType: 'com.example' }],
  ['androidtv', { isStaging: true }, { releaseStage: 'staging' }],
  ['androidtv', { isStaging: true, isDev: true }, { releaseStage: 'development' }],
])('a build for "%s" with %o has the crash settings %o', (platform, changes, expected) => {
  expect(buildCrashReportingConfig({ ...build, ...changes }, platform)).toMatchObject(expected)
})
